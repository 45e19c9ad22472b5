import { roundHalfUp } from '../format/numbers.ts';

/** A calendar day as text, "2024-03-05". Day keys compare chronologically as plain texts. */
export type DayKey = string;

/** A point in time: milliseconds since 1970 or an ISO date-time. */
export type Instant = number | string | Date;

export const defaultTimeZone = 'America/Sao_Paulo';

const minute = 60_000;
const dayMs = 24 * 60 * minute;
const offsets = new Map<string, number>();
const wallClocks = new Map<string, Intl.DateTimeFormat>();

/** Minutes that a zone's clocks are ahead of UTC at that instant: −180 in São Paulo. */
export function zoneOffsetMinutes(instant: Instant, zone = ''): number {
  const time = toTime(instant);
  const midnight = Math.floor(time / dayMs) * dayMs;
  const offset = offsetAtMidnight(midnight, zone);
  // The hour matters only on the few days on which clocks are changed.
  const isSameAllDay = offset === offsetAtMidnight(midnight + dayMs, zone);
  return isSameAllDay ? offset : readOffset(time, zone);
}

/** Reading a zone's clock is slow, and lists of sales ask for thousands of moments of a few days. */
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

/** The calendar day that a zone's clocks show at that instant. */
export function localDayKey(instant: Instant, zone?: string): DayKey {
  return toDayKey(toTime(instant) + zoneOffsetMinutes(instant, zone) * minute);
}

export function todayInZone(zone: string): DayKey {
  return localDayKey(Date.now(), zone);
}

/** The instant, in milliseconds, at which a day begins in a zone. */
export function startOfDayInZone(day: DayKey, zone?: string): number {
  const midnightUtc = Date.parse(`${day}T00:00:00Z`);
  return midnightUtc - zoneOffsetMinutes(midnightUtc, zone) * minute;
}

/** When something happened of which only the day is known: at noon, as an ISO date-time. */
export function noonInZone(day: DayKey, zone?: string): string {
  return new Date(startOfDayInZone(day, zone) + 12 * 60 * minute).toISOString();
}

export function addDays(day: DayKey, count: number): DayKey {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return toDayKey(Date.UTC(year, month - 1, date + count));
}

/** The same day of a later or earlier month, or the last one of a month that is too short for it. */
export function addMonths(day: DayKey, count: number): DayKey {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  const lastDate = lastDateOf(year, month + count);
  return toDayKey(Date.UTC(year, month - 1 + count, Math.min(date, lastDate)));
}

export const earlierDay = (a: DayKey, b: DayKey): DayKey => (a < b ? a : b);
export const laterDay = (a: DayKey, b: DayKey): DayKey => (a > b ? a : b);

/** Days from one day to another, 0 for the same day. */
export function daysBetween(from: DayKey, to: DayKey): number {
  return roundHalfUp((Date.parse(to) - Date.parse(from)) / (24 * 60 * minute));
}

/** 0 for a Sunday to 6 for a Saturday. */
export function weekdayIndex(day: DayKey): number {
  return new Date(`${day}T12:00:00Z`).getUTCDay();
}

/** The first day of its week, of which a Sunday is the last. */
export const mondayOf = (day: DayKey): DayKey => addDays(day, -((weekdayIndex(day) + 6) % 7));

/** A day that the calendar has: "2024-02-31" is none. */
export function isDayKey(text: string | null | undefined): text is DayKey {
  const [, year, month, date] = dayShape.exec(text ?? '') ?? [];
  // Only the ends of months need the calendar.
  return Number(date) <= 28 || Number(date) <= lastDateOf(Number(year), Number(month));
}

const dayShape = /^(\d{4})-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

/** January is month 1. */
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
