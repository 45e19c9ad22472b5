import { normalizeSearch } from '@torvi/contracts';
import type { BankLine, Movement } from './readStatement.ts';

/** Which way money went, where a bank tells it beside the amount. */
export type Direction = 'in' | 'out';

const outWords = /^(d|db|dr|-|(deb|debitos?|debit|saidas?|despesas?|enviad[ao]s?)\b.*)$/;
const inWords = /^(c|cr|\+|(cred|creditos?|credit|entradas?|receitas?|recebid[ao]s?)\b.*)$/;

export function directionOf(cell = ''): Direction | undefined {
  const mark = normalizeSearch(cell);
  return outWords.test(mark) ? 'out' : inWords.test(mark) ? 'in' : undefined;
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
