import { addDays, type DayKey, isDayKey, localDayKey } from '@torvi/contracts';

/** In how many days pieces on trial are usually due back. */
export const usualTrialDays = [1, 2, 3, 7] as const;

/** Counted on the device's own calendar. */
export function dayFromToday(days: number): DayKey {
  return addDays(localDayKey(Date.now()), days);
}

/** The customer has until 20:00 on the device's clock. Nothing for a day that doesn't exist. */
export function dueInstant(day: string): string | undefined {
  const due = new Date(`${day}T20:00`);
  return isDayKey(day) && !Number.isNaN(due.getTime()) ? due.toISOString() : undefined;
}
