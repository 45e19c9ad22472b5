import { type Movement, signedCents } from './directions.ts';

/** Movement, or a line that only states a balance. */
export interface Row extends Movement {
  balanceCents: number | null;
}

/**
 * Returns the newest row, which may be the first or the last one. If all rows are of one day, the balances show their
 * order.
 */
export function latest(rows: readonly Row[]): Row | undefined {
  const [first, second] = rows;
  const last = rows.at(-1);
  if (!first || !second || !last) return first;
  if (first.day !== last.day) return first.day > last.day ? first : last;
  const isRising = (first.balanceCents ?? 0) + signedCents(second) === second.balanceCents;
  return isRising ? last : first;
}

/**
 * Tells income from expenses by the change of the balance, if the file has neither signs nor directions. The oldest
 * line is left out, unless the file also has the balance before this line.
 */
export function inferDirections(rows: Row[]): Row[] {
  if (rows.some(({ direction, amountCents }) => direction || amountCents < 0)) return rows;
  const balances = rows.map(({ balanceCents }) => balanceCents);
  for (const before of [-1, 1]) {
    const told = rows.map((row, at): Row | undefined => {
      const [now, then] = [balances[at], balances[at + before]];
      if (row.amountCents === 0) return row;
      if (typeof now !== 'number' || typeof then !== 'number') return undefined;
      if (Math.abs(now - then) !== row.amountCents) return undefined;
      return { ...row, direction: now < then ? 'out' : 'in' };
    });
    const known = told.filter((row) => row !== undefined);
    const isTold = known.some(({ direction }) => direction === 'out');
    if (isTold && known.length >= rows.length - 1) return known;
  }
  return rows;
}
