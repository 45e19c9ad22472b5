import { roundHalfUp } from '../format/numbers.ts';

/** Calendar day as text, such as "2024-03-05". Sorting day keys as texts puts them in order of time. */
export type DayKey = string;

/** Point in time: milliseconds since 1970 or an ISO date-time. */
export type Instant = number | string | Date;

export const defaultTimeZone = 'America/Sao_Paulo';

const minute = 60_000;
const dayMs = 24 * 60 * minute;
const offsets = new Map<string, number>();
const wallClocks = new Map<string, Intl.DateTimeFormat>();

/**
 * Returns how many minutes a time zone is ahead of UTC at an instant, such as −180 for São Paulo. Without a zone, the
 * device's time zone is used.
 */
export function zoneOffsetMinutes(instant: Instant, zone = ''): number {
  const time = toTime(instant);
  const midnight = Math.floor(time / dayMs) * dayMs;
  const offset = offsetAtMidnight(midnight, zone);
  // The offset changes during the day only on the few days on which the zone's clocks change.
  const isSameAllDay = offset === offsetAtMidnight(midnight + dayMs, zone);
  return isSameAllDay ? offset : readOffset(time, zone);
}

/**
 * Returns the offset at midnight UTC, from a cache. `Intl` is slow, and lists of sales need the offsets of the same few
 * days thousands of times.
 */
function offsetAtMidnight(midnight: number, zone: string): number {
  const key = `${zone} ${midnight}`;
  const offset = offsets.get(key) ?? readOffset(midnight, zone);
  offsets.set(key, offset);
  return offset;
}

function readOffset(time: number, zone: string): number {
  const parts = wallClock(zone).formatToParts(time);
  const read = (type: Intl.DateTimeFormatPartTypes) =>
    Number(parts.find((part) => part.type === type)?.value);

  const shown = Date.UTC(
    read('year'),
    read('month') - 1,
    read('day'),
    read('hour'),
    read('minute'),
    read('second'),
  );
  return roundHalfUp((shown - time) / minute);
}

export function localDayKey(instant: Instant, zone?: string): DayKey {
  return toDayKey(toTime(instant) + zoneOffsetMinutes(instant, zone) * minute);
}

export function todayInZone(zone: string): DayKey {
  return localDayKey(Date.now(), zone);
}

/** Returns the instant in milliseconds at which a day begins in a time zone. */
export function startOfDayInZone(day: DayKey, zone?: string): number {
  const midnightUtc = Date.parse(`${day}T00:00:00Z`);
  return midnightUtc - zoneOffsetMinutes(midnightUtc, zone) * minute;
}

/** Returns noon of a day as an ISO date-time, for events of which only the day is known. */
export function noonInZone(day: DayKey, zone?: string): string {
  return new Date(startOfDayInZone(day, zone) + 12 * 60 * minute).toISOString();
}

export function addDays(day: DayKey, count: number): DayKey {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return toDayKey(Date.UTC(year, month - 1, date + count));
}

/**
 * Returns the same day in a later or earlier month, or the month's last day if the month is too short: one month after
 * 31 January is 28 February.
 */
export function addMonths(day: DayKey, count: number): DayKey {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  const lastDate = lastDateOf(year, month + count);
  return toDayKey(Date.UTC(year, month - 1 + count, Math.min(date, lastDate)));
}

export const earlierDay = (a: DayKey, b: DayKey): DayKey => (a < b ? a : b);
export const laterDay = (a: DayKey, b: DayKey): DayKey => (a > b ? a : b);

/** Returns the number of days from one day to another, 0 for the same day. */
export function daysBetween(from: DayKey, to: DayKey): number {
  return roundHalfUp((Date.parse(to) - Date.parse(from)) / (24 * 60 * minute));
}

/** Returns the day of the week, from 0 (Sunday) to 6 (Saturday). */
export function weekdayIndex(day: DayKey): number {
  return new Date(`${day}T12:00:00Z`).getUTCDay();
}

/** Returns the Monday of the same week. A Sunday belongs to the week that ends with it. */
export const mondayOf = (day: DayKey): DayKey => addDays(day, -((weekdayIndex(day) + 6) % 7));

/** Tells whether a text is an existing calendar day. "2024-02-31" isn't. */
export function isDayKey(text: string | null | undefined): text is DayKey {
  const [, year, month, date] = dayShape.exec(text ?? '') ?? [];
  // Every month has at least 28 days, so the month's length is only calculated for later days.
  return Number(date) <= 28 || Number(date) <= lastDateOf(Number(year), Number(month));
}

const dayShape = /^(\d{4})-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

/** Returns the number of days in a month. January is month 1. */
const lastDateOf = (year: number, month: number): number =>
  new Date(Date.UTC(year, month, 0)).getUTCDate();

export function isTimeZone(zone: string): boolean {
  try {
    wallClock(zone);
    return true;
  } catch {
    return false;
  }
}

export function toTime(instant: Instant): number {
  return typeof instant === 'number' ? instant : new Date(instant).getTime();
}

function toDayKey(utcTime: number): DayKey {
  return new Date(utcTime).toISOString().slice(0, 10);
}

function wallClock(zone = ''): Intl.DateTimeFormat {
  let clock = wallClocks.get(zone);
  if (!clock) {
    clock = new Intl.DateTimeFormat('en-US', {
      ...(zone !== '' && { timeZone: zone }),
      calendar: 'gregory',
      hourCycle: 'h23',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
    });
    wallClocks.set(zone, clock);
  }
  return clock;
}
