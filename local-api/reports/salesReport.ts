/*
 * Adds up sold orders into what a sales report shows: totals, a chart series, a heatmap, and
 * revenue by source and payment method. The database returns rows that are already summed for
 * equal moments, and the code then spreads them over hours, days, weeks or months of the store's
 * time zone. Chart keys are made by the same table when the empty buckets are laid out and when a
 * sale looks for its bucket, so both sides must keep the same format. Amounts are in cents, and
 * profit figures are null for readers who may not see costs.
 */
import {
  addDays,
  addMonths,
  type DayKey,
  type DaySales,
  daysBetween,
  formatDayMonth,
  formatMonthYearShort,
  mondayOf,
  type ReportGranularity,
  roundQty,
  roundToDecimals,
  type SalesBucket,
  type SalesReport,
  type SalesReportTotals,
  weekdayIndex,
  zoneOffsetMinutes,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { Span } from '../server/spanOf.ts';
import { knownProfitOf, profitCentsOf } from './profit.ts';
import {
  type SalesCondition,
  type SalesSum,
  type SoldOrder,
  soldOrders,
  sumOfSales,
} from './soldOrders.ts';

/** Figures of a sales report that aren't calculated from the sales themselves. */
export interface Beside {
  feesCents: number;
  canceledCount: number;
}

/**
 * Without sales the average is 0, which also avoids dividing by zero. Revenue can be above 0 even
 * then, since an order whose items were all returned counts as no sale but may keep a fee.
 * Example: 10_00 from 3 sales gives 333.
 */
export function salesWithAvgTicket({ revenueCents, salesCount }: SalesSum): DaySales {
  return {
    revenueCents,
    salesCount,
    avgTicketCents: salesCount > 0 ? Math.round(revenueCents / salesCount) : 0,
  };
}

export function totalsOf(
  db: Db,
  sold: SalesCondition,
  beside: Beside,
  showsCosts: boolean,
): SalesReportTotals {
  const sum = sumOfSales(db, sold);
  const { revenueCents, withoutCostCents, discountsCents, itemsSold } = sum;
  const profitCents = showsCosts ? knownProfitOf(sum) : null;
  // The margin is measured only against revenue whose cost is known. With revenue of 100_00, of
  // which 20_00 lacks a cost, and a profit of 30_00, it is 30_00 / 80_00 = 37.5 percent. If
  // nothing is left to judge, it is null instead of 0.
  const judgedCents = revenueCents - withoutCostCents;
  return {
    ...salesWithAvgTicket(sum),
    profitCents,
    marginPercent:
      profitCents !== null && judgedCents > 0
        ? roundToDecimals((profitCents * 100) / judgedCents, 1)
        : null,
    withoutCostCents: showsCosts ? withoutCostCents : null,
    itemsSold: roundQty(itemsSold),
    discountsCents,
    ...beside,
  };
}

/** Returns the time unit for the report's chart: hours for a single day, days for up to 92 days, or else months. */
export function usualGranularity({ from, to }: Span): ReportGranularity {
  // Both ends of the span belong to it, hence the 1: equal dates make one day.
  const days = daysBetween(from, to) + 1;
  if (days === 1) return 'hour';
  return days <= 92 ? 'day' : 'month';
}

// Sales by hour, day, week or month ------------------------------------------------------------------------

/**
 * Returns a function that converts times to the store's time zone. The slow search for the zone's offset runs only once
 * for each hour.
 */
function clockOf(timezone: string) {
  const offsets = new Map<string, number>();
  return function read(instant: string): { day: DayKey; hour: number } {
    const hourKey = instant.slice(0, 13);
    // An offset of 0 is a valid cached value, which `??` keeps.
    const offset = offsets.get(hourKey) ?? zoneOffsetMinutes(instant, timezone);
    offsets.set(hourKey, offset);
    // Shifts the time by the offset, so that the UTC text of the result reads like the store's
    // clock. At -180 minutes, 01:30 UTC on 1 May becomes 22:30 on 30 April, which changes both day
    // and hour.
    const local = new Date(Date.parse(instant) + offset * 60_000).toISOString();
    return { day: local.slice(0, 10), hour: Number(local.slice(11, 13)) };
  };
}

const bucketOf: Record<ReportGranularity, (day: DayKey, hour: number) => string> = {
  hour: (day, hour) => `${day}T${String(hour).padStart(2, '0')}`,
  day: (day) => day,
  week: mondayOf,
  month: (day) => day.slice(0, 7),
};

const labelOf: Record<ReportGranularity, (key: string) => string> = {
  // Cuts off the date and the T; the conversion to a number drops the leading zero, so
  // `2024-05-01T09` becomes `9h`.
  hour: (key) => `${Number(key.slice(11))}h`,
  day: formatDayMonth,
  week: formatDayMonth,
  month: formatMonthYearShort,
};

/** Returns the keys of all hours, days, weeks or months in a period, including those without sales. */
function keysIn({ from, to }: Span, granularity: ReportGranularity): string[] {
  // A set, because the days of one week give the same Monday. It keeps the order of insertion, so
  // the keys stay chronological.
  const keys = new Set<string>();
  const step = granularity === 'month' ? addMonths : addDays;
  // Months are stepped from their first day. From 20 January to 5 March, steps from the 20th would
  // jump past the end and miss March.
  const start = granularity === 'month' ? `${from.slice(0, 7)}-01` : from;
  for (let day = start, count = 0; day <= to; day = step(start, ++count)) {
    const hours = granularity === 'hour' ? 24 : 1;
    for (let hour = 0; hour < hours; hour++) keys.add(bucketOf[granularity](day, hour));
  }
  return [...keys];
}

export function salesReport(
  db: Db,
  sold: SalesCondition,
  span: Span,
  {
    granularity,
    timezone,
    showsCosts,
  }: { granularity: ReportGranularity; timezone: string; showsCosts: boolean },
): Omit<SalesReport, 'totals' | 'previous' | 'missingCostCents'> {
  const clock = clockOf(timezone);
  // Filled before any sale is read, so that periods without sales appear as zeros and the series
  // keeps the order of the keys.
  const buckets = new Map(
    keysIn(span, granularity).map((key): [string, SalesBucket] => [
      key,
      {
        key,
        label: labelOf[granularity](key),
        revenueCents: 0,
        salesCount: 0,
        profitCents: showsCosts ? 0 : null,
      },
    ]),
  );
  const heat = new Map<string, SalesReport['heatmap'][number]>();
  const sources = new Map<string, SalesReport['bySource'][number]>();

  const moments = soldOrders.groups(db, sold, {
    by: ['soldAt', 'createdAt', 'source'],
    sum: ['salesCount', 'revenueCents', 'costCents', 'withoutCostCents'],
  });
  for (const { soldAt, createdAt, source, salesCount, revenueCents, ...costs } of moments) {
    const { day, hour } = clock(soldAt);
    const bucket = buckets.get(bucketOf[granularity](day, hour));
    // A sale outside the span has no bucket. It is left out of the series, but still counts in the
    // heatmap and the sources.
    if (bucket) {
      bucket.revenueCents += revenueCents;
      bucket.salesCount += salesCount;
      if (bucket.profitCents !== null) {
        bucket.profitCents += profitCentsOf({ revenueCents, ...costs });
      }
    }

    // The busiest hours are those in which customers order, not those in which the store completes the orders.
    const ordered = clock(createdAt);
    const weekday = weekdayIndex(ordered.day);
    const cell = entry(heat, `${weekday} ${ordered.hour}`, {
      weekday,
      hour: ordered.hour,
      salesCount: 0,
      revenueCents: 0,
    });
    cell.salesCount += salesCount;
    cell.revenueCents += revenueCents;

    const from = entry(sources, source, { source, revenueCents: 0, count: 0 });
    from.revenueCents += revenueCents;
    from.count += salesCount;
  }
  return {
    granularity,
    series: [...buckets.values()],
    byPaymentMethod: byPaymentMethod(db, sold),
    bySource: [...sources.values()].sort((a, b) => b.revenueCents - a.revenueCents),
    heatmap: [...heat.values()],
  };
}

function byPaymentMethod(db: Db, sold: SalesCondition): SalesReport['byPaymentMethod'] {
  // Orders with identical payment text arrive as one row with their count, so amounts are
  // multiplied: three orders with one payment of 50_00 each add 150_00 and 3. An order paid in two
  // ways counts once under each.
  const methods = new Map<string, SalesReport['byPaymentMethod'][number]>();
  for (const { payments, count } of soldOrders.groups(db, sold, { by: ['payments'] })) {
    for (const { method, label, amountCents } of JSON.parse(payments) as SoldOrder['payments']) {
      const paid = entry(methods, `${method} ${label}`, {
        method,
        label,
        amountCents: 0,
        count: 0,
      });
      paid.amountCents += amountCents * count;
      paid.count += count;
    }
  }
  return [...methods.values()].sort((a, b) => b.amountCents - a.amountCents);
}

/**
 * Returns the object held in the map, so callers can add to it directly. `empty` must be a new
 * object on each call, or keys would share their sums.
 */
function entry<Value>(map: Map<string, Value>, key: string, empty: Value): Value {
  const known = map.get(key) ?? empty;
  map.set(key, known);
  return known;
}
