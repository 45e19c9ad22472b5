import { type DayKey, isDayKey, isMonth, type MonthKey, monthOf } from '@torvi/contracts';

/** First and last day of a period, both included. */
export interface DayRange {
  from: DayKey;
  to: DayKey;
}

export type DrePeriod = { month: MonthKey } | DayRange;

export const isRange = (period: DrePeriod): period is DayRange => 'from' in period;

export const monthOfPeriod = (period: DrePeriod): MonthKey =>
  isRange(period) ? monthOf(period.from) : period.month;

/** Reads the period from the URL. Missing or invalid values mean the current month. */
export function parseDrePeriod(params: URLSearchParams, thisMonth: MonthKey): DrePeriod {
  const from = params.get('de') ?? '';
  const to = params.get('ate') ?? '';
  if (isDayKey(from) && isDayKey(to) && from <= to) return { from, to };
  const month = params.get('mes');
  return { month: isMonth(month) && month <= thisMonth ? month : thisMonth };
}

export const drePeriodQuery = (period: DrePeriod): string =>
  isRange(period) ? `de=${period.from}&ate=${period.to}` : `mes=${period.month}`;
