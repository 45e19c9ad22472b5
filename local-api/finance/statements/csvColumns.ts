import { normalizeSearch } from '@torvi/contracts';
import { centsOf, isDay } from './csvCells.ts';
import { directionOf } from './directions.ts';

/** Where a table has what. Banks name their columns as they like, or not at all. */
export interface Columns {
  day: number;
  texts: number[];
  amount: number;
  credit: number;
  debit: number;
  /** Says "D" or "C" beside an amount without a sign. */
  mark: number;
  balance: number;
  /** Says what became of it. */
  state: number;
}

const names = {
  mark: /^(d ?\/ ?c|c ?\/ ?d|dc|deb\w*\W+cre\w*|cre\w*\W+deb\w*|natureza|sinal|tipo)$/,
  balance: /(saldo|balance)(?!.*\b(antes|anterior|inicial))/,
  day: /^(data|date|dt)\b/,
  credit: /credito|entrada/,
  debit: /debito|saida/,
  amount: /valor|amount|quantia/,
  text: /historico|descricao|description|lancamento|title|titulo|memo|detalhe|estabelecimento|favorecido/,
  state: /^(situacao|status)\b/,
};
type Meaning = keyof typeof names;
const meanings = Object.keys(names) as Meaning[];

const titleOf = (cell: string) => normalizeSearch(cell).replaceAll('_', ' ');

export function namedColumns(heading: readonly string[]): Columns | undefined {
  const found = heading.map((cell) =>
    meanings.find((meaning) => names[meaning].test(titleOf(cell))),
  );
  const placeOf = (meaning: Meaning) => found.indexOf(meaning);
  const columns = {
    day: placeOf('day'),
    amount: placeOf('amount'),
    credit: placeOf('credit'),
    debit: placeOf('debit'),
    mark: placeOf('mark'),
    balance: placeOf('balance'),
    state: placeOf('state'),
    texts: found.flatMap((meaning, place) => (meaning === 'text' ? [place] : [])),
  };
  const hasAmount = columns.amount >= 0 || (columns.credit >= 0 && columns.debit >= 0);
  return columns.day >= 0 && hasAmount ? columns : undefined;
}

/** Without a heading, the first row with a day and an amount shows what stands where. */
export function guessedColumns(rows: readonly string[][]): Columns | undefined {
  for (const row of rows) {
    const day = row.findIndex(isDay);
    const [amount, balance = -1] = row.flatMap((cell, place) =>
      place !== day && /[.,]\d\d\D*$/.test(cell) && centsOf(cell) !== null ? [place] : [],
    );
    if (day < 0 || amount === undefined) continue;
    const texts = row.flatMap((cell, place) =>
      place !== day && /\p{L}{2}/u.test(cell) ? [place] : [],
    );
    return { day, amount, balance, texts, credit: -1, debit: -1, mark: -1, state: -1 };
  }
  return undefined;
}

/** Sales by card: there, "Débito" and "Crédito" are cards, and money comes from both. */
const ofSales = /bandeira|maquin|adquirente|\bnsu\b/;
const ofCards = /cart|forma|meio|pagamento/;

/** The column in which every movement says which way it went, whatever its title. */
export function findMark(
  heading: readonly string[],
  movements: readonly (readonly string[])[],
  columns: Columns,
): number {
  const titles = heading.map(titleOf);
  if (columns.amount < 0 || titles.some((title) => ofSales.test(title))) return -1;
  const places = (movements[0] ?? []).flatMap((_, place) => {
    const title = titles[place] ?? '';
    // Behind the balance it tells whether that is a debt.
    const isOfBalance = title === '' && columns.balance >= 0 && place === columns.balance + 1;
    const isMark = movements.every((cells) => directionOf(cells[place]));
    return isMark && !isOfBalance && !ofCards.test(title) ? [place] : [];
  });
  return places.find((place) => place === columns.amount + 1) ?? places[0] ?? columns.mark;
}
