import {
  addDays,
  capitalize,
  type DayKey,
  formatDateTime,
  formatDayMonth,
  formatDayMonthLong,
  formatTime,
  type Instant,
  localDayKey,
  WEEKDAY_LONG,
  weekdayIndex,
} from '@torvi/contracts';

/**
 * Formats a day as a heading: "Hoje", "Ontem", "Terça-feira, 5 de março". The year is added if it isn't the current
 * one.
 */
export function dayLabel(day: DayKey, zone: string, now: Instant = Date.now()): string {
  const today = localDayKey(now, zone);
  if (day === today) return 'Hoje';
  if (day === addDays(today, -1)) return 'Ontem';
  const name = capitalize(`${WEEKDAY_LONG[weekdayIndex(day)]}, ${formatDayMonthLong(day)}`);
  return yearOf(day) === yearOf(today) ? name : `${name} de ${yearOf(day)}`;
}

/** Formats a date and time: "05/03, 14:07". The year is added if it isn't the current one. */
export function shortDateTime(
  instant: Instant | null | undefined,
  zone: string,
  now: Instant = Date.now(),
): string {
  if (instant == null) return '';
  const day = localDayKey(instant, zone);
  return yearOf(day) === yearOf(localDayKey(now, zone))
    ? `${formatDayMonth(day)}, ${formatTime(instant, zone)}`
    : formatDateTime(instant, zone);
}

const yearOf = (day: DayKey) => day.slice(0, 4);
