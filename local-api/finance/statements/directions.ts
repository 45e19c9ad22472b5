import { type DayKey, normalizeSearch } from '@torvi/contracts';

/** Direction of the money, if the bank writes it beside the amount. */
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
/** "Pagamento", "Débito" and "Crédito" are missing here, since they also describe payments by customers. */
const phrases = {
  in: /^(entradas?|receitas?|recebimentos?|depositos?|rendimentos?)\b|\brecebid[ao]s?\b/,
  out: /^(saidas?|despesas?|compras?|saques?|tarifas?|taxas?)\b|\benviad[ao]s?\b/,
};
export const cameBack = /devol|estorn|cancel/;

/** Reads the direction from a mark such as "D", "DÉB." or "2 - Débito". */
export const markOf = (cell = ''): Direction | undefined =>
  directionIn(marks, normalizeSearch(cell).replace(/^\d+\W+|[.()]/g, ''));

/**
 * Reads the direction from a description such as "Pix enviado". Undefined: unclear, as in "Pix enviado devolvido" and
 * "Tarifa de Pix recebido".
 */
export function directionOfDescription(cell = ''): Direction | undefined {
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
 * Makes expenses negative and income positive. `invertSigns`: the file has purchases as positive amounts, as some card
 * bills do.
 */
export function withSigns(movements: readonly Movement[], invertSigns: boolean): BankLine[] {
  const amountsOf = (wanted: Direction) =>
    movements.flatMap(({ amountCents, direction }) => (direction === wanted ? [amountCents] : []));
  const [ins, outs] = [amountsOf('in'), amountsOf('out')];
  // In some card bills, the signs are about the debt: purchases increase it, so they are positive.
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
