/*
 * Sums up the money that moved in a period, by when it was received or paid rather than by when it
 * was sold. `moneyInAndOut` puts takings and booked entries into one list with separate in and out
 * amounts, and `moneySummary` spreads that list over the days of the period.
 */
import { addDays, type DayKey, type FinanceSummary, sumOf } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { withExclusiveEnd } from '../../server/lists.ts';
import type { Span } from '../../server/spanOf.ts';
import { bookedWhere, receivedIn } from '../balances.ts';

/** Adds up the money that came in and went out in a period. Card fees count as money that went out. */
export function moneyInAndOut(
  db: Db,
  companyId: string,
  days: { from?: DayKey | undefined; before: DayKey },
) {
  // Adding the fee back gives the gross amount. Example: 9700 received with a fee of 300 counts as
  // 10000 in and 300 out, so the net stays 9700.
  const received = receivedIn(db, companyId, days).map(({ day, cents, taking }) => ({
    day,
    kind: taking.kind,
    inCents: cents + taking.feeCents,
    outCents: taking.feeCents,
  }));
  // Entries of a transfer are left out. The sign of an amount decides its side, so one of the two
  // is 0.
  const booked = bookedWhere(db, companyId, { paidOn: days, transferId: null }).map(
    ({ day, cents }) => ({
      day,
      kind: 'other' as const,
      inCents: Math.max(cents, 0),
      outCents: Math.max(-cents, 0),
    }),
  );
  const moved = [...received, ...booked];
  const sumsOf = (some: typeof moved) => ({
    inCents: sumOf(some, ({ inCents }) => inCents),
    outCents: sumOf(some, ({ outCents }) => outCents),
  });
  const ofKind = (wanted: string) => sumsOf(moved.filter(({ kind }) => kind === wanted));
  const kinds = { sales: ofKind('sale'), fiado: ofKind('fiado'), other: ofKind('other') };
  return { moved, ...sumsOf(moved), ...kinds };
}

export function moneySummary(db: Db, companyId: string, period: Span): FinanceSummary {
  const { moved, sales, fiado, other, ...sums } = moneyInAndOut(
    db,
    companyId,
    withExclusiveEnd(period),
  );
  const series = new Map<DayKey, FinanceSummary['series'][number]>();
  // Each day gets a point first, including the last one, so days without movement appear with
  // zeros.
  for (let date = period.from; date <= period.to; date = addDays(date, 1)) {
    series.set(date, { date, incomeCents: 0, expenseCents: 0 });
  }
  for (const { day, inCents, outCents } of moved) {
    const point = series.get(day);
    if (!point) continue;
    point.incomeCents += inCents;
    point.expenseCents += outCents;
  }

  return {
    incomeCents: sums.inCents,
    expenseCents: sums.outCents,
    netCents: sums.inCents - sums.outCents,
    salesIncomeCents: sales.inCents,
    fiadoReceivedCents: fiado.inCents,
    otherIncomeCents: other.inCents,
    series: [...series.values()],
  };
}
