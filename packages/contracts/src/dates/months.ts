import { addDays, addMonths, type DayKey } from './days.ts';

/** Calendar month as text, such as "2024-03". Sorting month keys as texts puts them in order of time. */
export type MonthKey = string;

export function isMonth(text: string | null | undefined): text is MonthKey {
  return /^\d{4}-(0[1-9]|1[0-2])$/.test(text ?? '');
}

export const monthOf = (day: DayKey): MonthKey => day.slice(0, 7);

export function monthRange(month: MonthKey): { from: DayKey; to: DayKey } {
  const from = `${month}-01`;
  return { from, to: addDays(addMonths(from, 1), -1) };
}

export function shiftMonth(month: MonthKey, count: number): MonthKey {
  return monthOf(addMonths(`${month}-01`, count));
}
