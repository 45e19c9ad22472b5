import {
  addDays,
  type DayKey,
  defaultTimeZone,
  startOfDayInZone,
  todayInZone,
  weekdayIndex,
} from '@torvi/contracts';

/** Number of days since the demo store's first records: nine weeks and a day. */
export const openedDaysAgo = 64;

const hour = 60 * 60_000;
const opensAt = 9 * hour;
const openFor = 9 * hour;

export const today = () => todayInZone(defaultTimeZone);

/**
 * Returns the weekday on which the demo store is closed: Sunday, or Monday if today is Sunday, so that today has sales.
 */
export const restDay = () => (weekdayIndex(today()) === 0 ? 1 : 0);

export const isClosedOn = (day: DayKey) => weekdayIndex(day) === restDay();

/**
 * Returns a time in the demo store's opening hours, `daysAgo` days ago: `part` is 0 at opening and 1 at closing time.
 * If the store was closed that day, the day before is used.
 *
 * Today's times are moved so that all of them are in the past. The demo data therefore looks the same at any time of
 * day.
 */
export function momentOf(daysAgo: number, part: number): string {
  const asked = addDays(today(), -daysAgo);
  const midnight = startOfDayInZone(
    isClosedOn(asked) ? addDays(asked, -1) : asked,
    defaultTimeZone,
  );
  if (daysAgo !== 0) return new Date(midnight + opensAt + openFor * part).toISOString();
  const now = Date.now() - midnight;
  const opened = Math.max(0, Math.min(opensAt, now - hour));
  const passed = Math.min(now - opened, openFor);
  return new Date(midnight + opened + passed * part).toISOString();
}
