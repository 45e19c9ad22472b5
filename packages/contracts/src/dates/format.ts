import { roundHalfUp } from '../format/numbers.ts';
import { withNonBreakingSpaces } from '../format/text.ts';
import {
  type DayKey,
  daysBetween,
  defaultTimeZone,
  type Instant,
  localDayKey,
  toTime,
} from './days.ts';
import { MONTH_NAMES } from './names.ts';

type MaybeInstant = Instant | null | undefined;

const formatters = new Map<string, Intl.DateTimeFormat>();
const date = { day: '2-digit', month: '2-digit', year: 'numeric' } as const;
const time = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;

/** Formats a day key as "05/03". */
export function formatDayMonth(day: DayKey): string {
  return `${day.slice(8, 10)}/${day.slice(5, 7)}`;
}

/** Formats a day key as "05/03/2024". */
export function formatDayMonthYear(day: DayKey): string {
  return `${formatDayMonth(day)}/${day.slice(0, 4)}`;
}

/** Formats a day key as "5 de março". */
export function formatDayMonthLong(day: DayKey): string {
  return `${Number(day.slice(8, 10))} de ${monthName(day)}`;
}

/** Formats a day key or a month key ("2025-03") as "março de 2025". */
export function formatMonthYear(dayOrMonth: DayKey): string {
  return `${monthName(dayOrMonth)} de ${dayOrMonth.slice(0, 4)}`;
}

/** Formats a day key or a month key as "mar/25". */
export function formatMonthYearShort(dayOrMonth: DayKey): string {
  return `${monthName(dayOrMonth).slice(0, 3)}/${dayOrMonth.slice(2, 4)}`;
}

/** Returns the month's name for a day key or a month key: "março". */
export function monthName(dayOrMonth: DayKey): string {
  return MONTH_NAMES[Number(dayOrMonth.slice(5, 7)) - 1] ?? '';
}

/** Formats an instant as "05/03/2024". For day keys, use `formatDayMonthYear`. */
export function formatDate(instant: MaybeInstant, zone = defaultTimeZone): string {
  return formatInstant(instant, zone, date);
}

/** Formats an instant as "05/03/2024, 14:07". */
export function formatDateTime(instant: MaybeInstant, zone = defaultTimeZone): string {
  return formatInstant(instant, zone, { ...date, ...time });
}

/** Formats an instant as "14:07". */
export function formatTime(instant: MaybeInstant, zone = defaultTimeZone): string {
  return formatInstant(instant, zone, time);
}

/**
 * Formats a past instant as "agora", "há 5 min", "há 2 h", "ontem" or "há 3 dias". From 7 days on, returns day and
 * month. With a zone, calendar days are counted instead of periods of 24 hours, so that the text agrees with a date
 * shown next to it. The text contains non-breaking spaces.
 */
export function formatRelativeTime(
  instant: MaybeInstant,
  now: Instant = Date.now(),
  zone?: string,
): string {
  if (isEmpty(instant)) return '';

  const seconds = (toTime(now) - toTime(instant)) / 1000;
  const minutes = seconds / 60;
  const hours = minutes / 60;
  const days =
    zone && hours >= 24
      ? daysBetween(localDayKey(instant, zone), localDayKey(now, zone))
      : hours / 24;
  if (seconds < 45) return 'agora';
  if (hours < 1) return withNonBreakingSpaces(`há ${roundHalfUp(minutes)} min`);
  if (days < 1) return withNonBreakingSpaces(`há ${roundHalfUp(hours)} h`);
  if (days < 2) return 'ontem';
  if (days < 7) return withNonBreakingSpaces(`há ${roundHalfUp(days)} dias`);
  return formatInstant(instant, zone, { day: '2-digit', month: '2-digit' });
}

function formatInstant(
  instant: MaybeInstant,
  timeZone: string | undefined,
  options: Intl.DateTimeFormatOptions,
): string {
  if (isEmpty(instant)) return '';

  const key = `${timeZone} ${Object.keys(options)}`;
  let formatter = formatters.get(key);
  if (!formatter) {
    formatter = new Intl.DateTimeFormat('pt-BR', { ...options, ...(timeZone && { timeZone }) });
    formatters.set(key, formatter);
  }
  return formatter.format(toTime(instant));
}

function isEmpty(instant: MaybeInstant): instant is null | undefined | '' {
  return instant == null || instant === '';
}
