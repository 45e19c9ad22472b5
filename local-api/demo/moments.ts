import { addDays, defaultTimeZone, startOfDayInZone, todayInZone } from '@torvi/contracts';

/** When the shop began to keep its records: nine weeks and a day. */
export const openedDaysAgo = 64;

const hour = 60 * 60_000;
const opensAt = 9 * hour;
const openFor = 10 * hour;

/**
 * A moment in the opening hours of a day where the shop is, from 0 as the shop opens to 1 as it closes. Today ends now,
 * so that nothing lies ahead and the order of things is the same at any time of the day.
 */
export function momentOf(daysAgo: number, part: number): string {
  const midnight = startOfDayInZone(
    addDays(todayInZone(defaultTimeZone), -daysAgo),
    defaultTimeZone,
  );
  const sinceMidnight =
    daysAgo === 0 ? (Date.now() - midnight) * (0.6 + 0.4 * part) : opensAt + openFor * part;
  return new Date(midnight + sinceMidnight).toISOString();
}
