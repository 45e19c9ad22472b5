import {
  addDays,
  type DayKey,
  type FinanceSummary,
  formatDayMonth,
  formatMonthYear,
  MONTH_NAMES,
  WEEKDAY_LONG,
  weekdayIndex,
} from '@torvi/contracts';

export interface FlowBucket {
  key: string;
  label: string;
  title: string;
  income: number;
  expense: number;
}

type Division = 'dia' | 'semana' | 'mês';

/** The days of a period as they are; of a longer one, its weeks or months. */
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
  const weekday = weekdayIndex(date);
  if (unit === 'dia') {
    const label = formatDayMonth(date);
    return { key: date, label, title: `${WEEKDAY_LONG[weekday]}, ${label}` };
  }
  if (unit === 'semana') {
    const monday = addDays(date, -((weekday + 6) % 7));
    const label = formatDayMonth(monday);
    return { key: monday, label, title: `Semana de ${label}` };
  }
  const month = MONTH_NAMES[Number(date.slice(5, 7)) - 1]?.slice(0, 3);
  const label = `${month}/${date.slice(2, 4)}`;
  return { key: date.slice(0, 7), label, title: formatMonthYear(date) };
}
