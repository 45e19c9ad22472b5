import { addDays, addMonths, type DayKey } from './days.ts';

/** A calendar month as text, "2024-03". Month keys compare chronologically as plain texts. */
export type MonthKey = string;

export function isMonth(text: string | null | undefined): text is MonthKey {
  return /^\d{4}-(0[1-9]|1[0-2])$/.test(text ?? '');
}

export const monthOf = (day: DayKey): MonthKey => day.slice(0, 7);

/** The first and the last day of a month. */
export function monthRange(month: MonthKey): { from: DayKey; to: DayKey } {
  const from = `${month}-01`;
  return { from, to: addDays(addMonths(from, 1), -1) };
}

/** The month so many months later, or earlier with a negative count. */
export function shiftMonth(month: MonthKey, count: number): MonthKey {
  return monthOf(addMonths(`${month}-01`, count));
}
