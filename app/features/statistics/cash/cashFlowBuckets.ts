import {
  type DayKey,
  type FinanceSummary,
  formatDayMonth,
  formatMonthYear,
  formatMonthYearShort,
  mondayOf,
  WEEKDAY_LONG,
  weekdayIndex,
} from '@torvi/contracts';

interface FlowBucket {
  key: string;
  label: string;
  title: string;
  income: number;
  expense: number;
}

type Division = 'dia' | 'semana' | 'mês';

/** Groups the cash flow for the chart: by day up to 62 days, by week up to 180 days, by month above that. */
export function cashFlowBuckets(points: FinanceSummary['series']) {
  const unit: Division = points.length <= 62 ? 'dia' : points.length <= 180 ? 'semana' : 'mês';
  const buckets = new Map<string, FlowBucket>();
  for (const { date, incomeCents, expenseCents } of points) {
    const names = namesOf(date, unit);
    const bucket = buckets.get(names.key) ?? { ...names, income: 0, expense: 0 };
    bucket.income += incomeCents;
    bucket.expense += expenseCents;
    buckets.set(names.key, bucket);
  }
  return { unit, buckets: [...buckets.values()] };
}

function namesOf(date: DayKey, unit: Division) {
  if (unit === 'dia') {
    const label = formatDayMonth(date);
    return { key: date, label, title: `${WEEKDAY_LONG[weekdayIndex(date)]}, ${label}` };
  }
  if (unit === 'semana') {
    const monday = mondayOf(date);
    const label = formatDayMonth(monday);
    return { key: monday, label, title: `Semana de ${label}` };
  }
  return { key: date.slice(0, 7), label: formatMonthYearShort(date), title: formatMonthYear(date) };
}
