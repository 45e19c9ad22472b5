import { type Movement, signedCents } from './directions.ts';

/** A movement, or a line that moves nothing and tells a balance. */
export interface Row extends Movement {
  balanceCents: number | null;
}

/** Some banks begin with the newest line. Within one day only the balances tell. */
export function latest(rows: readonly Row[]): Row | undefined {
  const [first, second] = rows;
  const last = rows.at(-1);
  if (!first || !second || !last) return first;
  if (first.day !== last.day) return first.day > last.day ? first : last;
  const isRising = (first.balanceCents ?? 0) + signedCents(second) === second.balanceCents;
  return isRising ? last : first;
}

/**
 * Where nothing but the balance tells what went out. Of the oldest line not even that tells, unless a balance stands
 * before it: it is left out.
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
