import { normalizeSearch } from '@torvi/contracts';
import { centsOf, isDay } from './csvCells.ts';
import { type Direction, directionOfDescription, markOf } from './directions.ts';

/** Positions of the columns in a CSV table, from 0. -1: the table has no such column. */
export interface Columns {
  day: number;
  texts: number[];
  amount: number;
  credit: number;
  debit: number;
  /** Column with "D" (debit) or "C" (credit), for amounts without a sign. */
  mark: number;
  balance: number;
  /** Column with the status of a payment, such as approved or canceled. */
  state: number;
}

const names = {
  mark: /^(d ?\/ ?c|c ?\/ ?d|dc|deb\w*\W+cre\w*|cre\w*\W+deb\w*|natureza|sinal|tipo)$/,
  balance: /^(?!.*\b(antes|anterior|inicial)).*(saldo|balance)/,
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
  const found = heading
    .map(titleOf)
    .map((title) => meanings.find((meaning) => names[meaning].test(title)));
  const columnOf = (meaning: Meaning) => found.indexOf(meaning);
  const columns = {
    day: columnOf('day'),
    amount: columnOf('amount'),
    credit: columnOf('credit'),
    debit: columnOf('debit'),
    mark: columnOf('mark'),
    balance: columnOf('balance'),
    state: columnOf('state'),
    texts: found.flatMap((meaning, place) => (meaning === 'text' ? [place] : [])),
  };
  const hasAmount = columns.amount >= 0 || (columns.credit >= 0 && columns.debit >= 0);
  return columns.day >= 0 && hasAmount ? columns : undefined;
}

/** Finds the columns of a table without headings, from its first row with a date and an amount. */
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

/** Headings of reports on card sales. There, "Débito" and "Crédito" are types of cards, and both mean income. */
const ofSales = /bandeira|maquin|adquirente|\bnsu\b|\bparcelas\b|\bvendas?\b/;
const ofApproval = /^(aprovad|autorizad|capturad)/;
const ofCards = /cart|forma|meio|pagamento|modalidade|produto|funcao/;
const cardOrDirection = /\b(deb|cred)/;
const ofDirections = /moviment|lancamento|natureza|historico|sinal|\bd ?\/ ?c\b|\bc ?\/ ?d\b/;

type Cells = readonly string[];

/**
 * Returns a function that tells whether a row is income or an expense. If a column has a direction such as "D" or "C"
 * in every row, this column is used, whatever its heading.
 */
export function directionReader(
  heading: Cells,
  movements: readonly Cells[],
  columns: Columns,
): (cells: Cells) => Direction | undefined {
  const titles = heading.map(titleOf);
  if (columns.amount < 0) return () => undefined;
  const hasBalance = columns.balance >= 0;
  const isOfSales = titles.some((title) => ofSales.test(title));
  const isApproved = movements.some((cells) =>
    ofApproval.test(normalizeSearch(cells[columns.state] ?? '')),
  );

  /** Tells whether "Débito" and "Crédito" in a column may be types of cards instead of directions. */
  function mayBeCards(place: number): boolean {
    const title = titles[place] ?? '';
    const isWord = (cells: Cells) => cardOrDirection.test(normalizeSearch(cells[place] ?? ''));
    if (!movements.some(isWord)) return false;
    if (ofCards.test(title)) return true;
    // Only bank statements have balances, not reports on card sales.
    if (hasBalance) return false;
    if (isOfSales) return true;
    if (ofDirections.test(title)) return false;
    return isApproved || (place !== columns.mark && columns.texts.every((text) => text === place));
  }
  // A column without a heading directly after the balance tells whether the balance is negative. It says nothing about
  // the direction of the movement.
  const isOfBalance = (place: number) =>
    hasBalance && !titles[place] && place === columns.balance + 1;
  const places = (movements[0] ?? []).flatMap((_, place) => (isOfBalance(place) ? [] : [place]));
  const marked = places.filter(
    (place) => movements.every((cells) => markOf(cells[place])) && !mayBeCards(place),
  );
  const mark = marked.find((place) => place === columns.amount + 1) ?? marked[0];
  if (mark !== undefined) return (cells) => markOf(cells[mark]);

  const isSigned = movements.some((cells) => (centsOf(cells[columns.amount]) ?? 0) < 0);
  const phrased = places.find((place) => {
    const told = new Set(movements.map((cells) => directionOfDescription(cells[place])));
    return told.size === 2 && !told.has(undefined);
  });
  if (phrased !== undefined && !isSigned) return (cells) => directionOfDescription(cells[phrased]);
  return mayBeCards(columns.mark) ? () => undefined : (cells) => markOf(cells[columns.mark]);
}
