import { addDays, type DayKey, type FinanceSummary, sumOf } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { wholeDays } from '../../server/lists.ts';
import type { Span } from '../../server/spanOf.ts';
import { bookedWhere, receivedIn } from '../balances.ts';

/** The money of a period, day by day. Fees of cards are money that went out. */
export function moneySummary(db: Db, companyId: string, period: Span): FinanceSummary {
  const days = wholeDays(period);
  const received = receivedIn(db, companyId, days).map(({ day, cents, taking }) => ({
    day,
    kind: taking.kind,
    inCents: cents + taking.feeCents,
    outCents: taking.feeCents,
  }));
  const booked = bookedWhere(db, companyId, { paidOn: days, transferId: null }).map(
    ({ day, cents }) => ({
      day,
      kind: 'other' as const,
      inCents: Math.max(cents, 0),
      outCents: Math.max(-cents, 0),
    }),
  );

  const series = new Map<DayKey, FinanceSummary['series'][number]>();
  for (let date = period.from; date <= period.to; date = addDays(date, 1)) {
    series.set(date, { date, incomeCents: 0, expenseCents: 0 });
  }
  const moved = [...received, ...booked];
  for (const { day, inCents, outCents } of moved) {
    const point = series.get(day);
    if (!point) continue;
    point.incomeCents += inCents;
    point.expenseCents += outCents;
  }

  const incomeOf = (kind: 'sale' | 'fiado' | 'other') =>
    sumOf(
      moved.filter((each) => each.kind === kind),
      ({ inCents }) => inCents,
    );
  const incomeCents = sumOf(moved, ({ inCents }) => inCents);
  const expenseCents = sumOf(moved, ({ outCents }) => outCents);
  return {
    incomeCents,
    expenseCents,
    netCents: incomeCents - expenseCents,
    salesIncomeCents: incomeOf('sale'),
    fiadoReceivedCents: incomeOf('fiado'),
    otherIncomeCents: incomeOf('other'),
    series: [...series.values()],
  };
}
