import { type DayKey, normalizeSearch } from '@torvi/contracts';

/** Which way money went, where a bank tells it beside the amount. */
export type Direction = 'in' | 'out';

export interface BankLine {
  day: DayKey;
  amountCents: number;
  description: string;
  bankId: string | null;
}

export interface Movement extends BankLine {
  direction?: Direction | undefined;
}

const marks = {
  in: /^(c|cr|\+|cred|creditos?|credit|entradas?|receitas?)$/,
  out: /^(d|db|dr|-|deb|debitos?|debit|saidas?|despesas?)$/,
};
/** "Pagamento", "Débito" and "Crédito" tell nothing here: customers pay, too, and with such cards. */
const phrases = {
  in: /^(entradas?|receitas?|recebimentos?|depositos?|rendimentos?)\b|\brecebid[ao]s?\b/,
  out: /^(saidas?|despesas?|compras?|saques?|tarifas?|taxas?)\b|\benviad[ao]s?\b/,
};
export const cameBack = /devol|estorn|cancel/;

/** "D", "DÉB.", "2 - Débito". */
export const markOf = (cell = ''): Direction | undefined =>
  directionIn(marks, normalizeSearch(cell).replace(/^\d+\W+|[.()]/g, ''));

/** "Pix enviado", but neither "Pix enviado devolvido" nor "Tarifa de Pix recebido". */
export function phraseOf(cell = ''): Direction | undefined {
  const text = normalizeSearch(cell);
  return cameBack.test(text) ? undefined : directionIn(phrases, text);
}

function directionIn(words: typeof marks, text: string): Direction | undefined {
  const [isIn, isOut] = [words.in.test(text), words.out.test(text)];
  if (isIn === isOut) return undefined;
  return isIn ? 'in' : 'out';
}

export const signedCents = ({ amountCents, direction }: Movement): number =>
  direction === 'out' ? -Math.abs(amountCents) : amountCents;

/**
 * Amounts in the sight of the shop: what left it is below zero. `invertSigns` is for files that show purchases as
 * positive.
 */
export function withSigns(movements: readonly Movement[], invertSigns: boolean): BankLine[] {
  const amountsOf = (wanted: Direction) =>
    movements.flatMap(({ amountCents, direction }) => (direction === wanted ? [amountCents] : []));
  const [ins, outs] = [amountsOf('in'), amountsOf('out')];
  // The signs of some bills are those of the debt: a purchase adds to it.
  const isOfDebt =
    ins.length > 0 && ins.every((cents) => cents < 0) && outs.every((cents) => cents > 0);
  const isTold = outs.length > 0 && !isOfDebt;
  const signed = ({ amountCents, direction }: Movement) => {
    if (isTold && direction === 'out') return -Math.abs(amountCents);
    if (isTold && direction === 'in' && invertSigns) return Math.abs(amountCents);
    return invertSigns ? -amountCents : amountCents;
  };
  return movements.map(({ direction, ...line }) => ({
    ...line,
    amountCents: signed({ ...line, direction }),
  }));
}
