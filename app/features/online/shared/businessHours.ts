import { type BusinessHoursInterval, countLabel } from '@torvi/contracts';

export const WEEKDAY_NAMES = [
  'Domingo',
  'Segunda',
  'Terça',
  'Quarta',
  'Quinta',
  'Sexta',
  'Sábado',
] as const;
export const WEEKDAY_SHORT = ['Dom', 'Seg', 'Ter', 'Qua', 'Qui', 'Sex', 'Sáb'] as const;

/** Weekdays in the order in which the app shows them, from Monday on. 0 is Sunday. */
export const WEEKDAY_DISPLAY_ORDER = [1, 2, 3, 4, 5, 6, 0] as const;

/** Business hours suggested to a store that hasn't set any yet. */
export const DEFAULT_BUSINESS_HOURS: readonly BusinessHoursInterval[] = [
  ...[1, 2, 3, 4, 5].map((weekday) => ({ weekday, open: '09:00', close: '18:00' })),
  { weekday: 6, open: '09:00', close: '13:00' },
];

export const sortBusinessHours = (hours: readonly BusinessHoursInterval[]) =>
  hours.toSorted(
    (a, b) => a.weekday - b.weekday || (a.open < b.open ? -1 : Number(a.open > b.open)),
  );

/**
 * Business hours by weekday, with an empty list for closed days. Grouped so that changes by two people to different
 * days can be merged.
 */
export type HoursByDay = Record<string, BusinessHoursInterval[]>;

export function hoursByDay(hours: readonly BusinessHoursInterval[]): HoursByDay {
  const sorted = sortBusinessHours(hours);
  return Object.fromEntries(
    WEEKDAY_NAMES.map((_name, day) => [day, sorted.filter(({ weekday }) => weekday === day)]),
  );
}

export const hoursOfWeek = (days: HoursByDay) => sortBusinessHours(Object.values(days).flat());

/** Shortens a time: "09:00" → "9h", "09:30" → "09h30". */
const formatHourShort = (time: string) =>
  time.endsWith(':00') ? `${Number(time.slice(0, -3))}h` : time.replace(':', 'h');

/** Summarizes business hours: "Seg a Sex, 9h–18h", or "5 dias por semana" if the hours differ between days. */
export function summarizeBusinessHours(hours: readonly BusinessHoursInterval[]): string {
  if (hours.length === 0) return 'Sempre aberto';
  const days = WEEKDAY_DISPLAY_ORDER.map((weekday, place) => ({
    place,
    name: WEEKDAY_SHORT[weekday],
    intervals: hours.filter((interval) => interval.weekday === weekday),
  })).filter(({ intervals }) => intervals.length > 0);

  const [first] = days;
  const last = days.at(-1);
  const [interval, ...others] = first?.intervals ?? [];
  const isUniform = new Set(days.map(({ intervals }) => textOf(intervals))).size === 1;
  if (!first || !last || !interval || others.length > 0 || !isUniform) {
    return `${countLabel(days.length, 'dia', 'dias')} por semana`;
  }

  const isConsecutive = last.place - first.place === days.length - 1;
  const span = isConsecutive ? `${first.name} a ${last.name}` : `${days.length} dias`;
  const label = days.length === 1 ? first.name : span;
  return `${label}, ${formatHourShort(interval.open)}–${formatHourShort(interval.close)}`;
}

const textOf = (intervals: readonly BusinessHoursInterval[]) =>
  intervals
    .map(({ open, close }) => `${open}-${close}`)
    .toSorted()
    .join();
