import { type DayKey, isDayKey, isMonth, type MonthKey, monthOf } from '@torvi/contracts';

/** A month, or the days from one to another, both included. */
export type DrePeriod = { month: MonthKey } | { from: DayKey; to: DayKey };

export const isRange = (period: DrePeriod): period is { from: DayKey; to: DayKey } =>
  'from' in period;

export const monthOfPeriod = (period: DrePeriod): MonthKey =>
  isRange(period) ? monthOf(period.from) : period.month;

/** Whatever is no period in an address means this month. */
export function parseDrePeriod(params: URLSearchParams, thisMonth: MonthKey): DrePeriod {
  const from = params.get('de') ?? '';
  const to = params.get('ate') ?? '';
  if (isDayKey(from) && isDayKey(to) && from <= to) return { from, to };
  const month = params.get('mes');
  return { month: isMonth(month) && month <= thisMonth ? month : thisMonth };
}

export const drePeriodQuery = (period: DrePeriod): string =>
  isRange(period) ? `de=${period.from}&ate=${period.to}` : `mes=${period.month}`;
