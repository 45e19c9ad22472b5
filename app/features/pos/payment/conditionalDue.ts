import { addDays, type DayKey, isDayKey, localDayKey } from '@torvi/contracts';

/** Trial periods offered for lent items, in days. */
export const usualTrialDays = [1, 2, 3, 7] as const;

/** Returns the date this many days from today, in the device's time zone. */
export function dayFromToday(days: number): DayKey {
  return addDays(localDayKey(Date.now()), days);
}

/** Returns the deadline on that day: 20:00 in the device's time zone. Undefined: the date doesn't exist. */
export function dueInstant(day: string): string | undefined {
  const due = new Date(`${day}T20:00`);
  return isDayKey(day) && !Number.isNaN(due.getTime()) ? due.toISOString() : undefined;
}
