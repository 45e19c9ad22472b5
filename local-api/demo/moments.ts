import {
  addDays,
  type DayKey,
  defaultTimeZone,
  startOfDayInZone,
  todayInZone,
  weekdayIndex,
} from '@torvi/contracts';

/** When the shop began to keep its records: nine weeks and a day. */
export const openedDaysAgo = 64;

const hour = 60 * 60_000;
const opensAt = 9 * hour;
const openFor = 9 * hour;

/** The day that it is where the shop is, whatever the computer's own clock shows. */
export const today = () => todayInZone(defaultTimeZone);

/** The weekday on which the shop is closed: Sunday, unless somebody looks at it on one. */
export const restDay = () => (weekdayIndex(today()) === 0 ? 1 : 0);

export const isClosedOn = (day: DayKey) => weekdayIndex(day) === restDay();

/**
 * A moment in the opening hours of a day where the shop is, from 0 as the shop opens to 1 as it closes. What would fall
 * on a day on which it is closed happens the day before. Today has gone as far as now: whoever looks early finds
 * the sales of the last hour, so that the order of things is the same at any time of the day.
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
