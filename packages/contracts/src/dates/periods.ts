import { addDays, type DayKey, daysBetween, type Instant, isDayKey, localDayKey } from './days.ts';
import { formatDayMonth, formatDayMonthYear } from './format.ts';

export const PERIOD_LABELS = {
  today: 'Hoje',
  yesterday: 'Ontem',
  '7d': 'Últimos 7 dias',
  '30d': 'Últimos 30 dias',
  this_month: 'Este mês',
  last_month: 'Mês passado',
  '90d': 'Últimos 90 dias',
  this_year: 'Este ano',
  custom: 'Personalizado',
} as const;

export type PeriodPreset = keyof typeof PERIOD_LABELS;
type FixedPeriodPreset = Exclude<PeriodPreset, 'custom'>;

export const allPeriods = Object.keys(PERIOD_LABELS) as readonly PeriodPreset[];

/** All periods except `custom`, in the order in which lists offer them. */
export const PERIOD_PRESETS = allPeriods.filter(isFixedPeriod);

/** Period chosen on screen. `from` and `to` are only used by `custom`. `to` is the last day, included. */
export interface PeriodValue {
  preset: PeriodPreset;
  from?: DayKey | undefined;
  to?: DayKey | undefined;
}

/** Range of days. `to` is the day after the last one. */
export interface DayRange {
  from: DayKey;
  to: DayKey;
}

export interface PeriodBounds {
  from: DayKey;
  lastDay: DayKey;
  days: number;
}

/** Query parameters of a period. `to` is the last day, included. */
interface PeriodParams {
  period: PeriodPreset;
  from?: DayKey;
  to?: DayKey;
}

export function isFixedPeriod(text: string | null | undefined): text is FixedPeriodPreset {
  return text != null && text !== 'custom' && Object.hasOwn(PERIOD_LABELS, text);
}

/**
 * Returns the days of a period in the store's time zone. `custom` is only used by the preset "custom": the first and
 * the last day that the user chose. Absent: today.
 */
export function periodRange(
  preset: PeriodPreset,
  zone: string,
  now: Instant = Date.now(),
  custom?: { from: DayKey; to: DayKey },
): DayRange {
  const today = localDayKey(now, zone);
  const tomorrow = addDays(today, 1);
  const firstOfMonth = `${today.slice(0, 7)}-01`;
  switch (preset) {
    case 'yesterday':
      return { from: addDays(today, -1), to: today };
    case '7d':
      return { from: addDays(today, -6), to: tomorrow };
    case '30d':
      return { from: addDays(today, -29), to: tomorrow };
    case '90d':
      return { from: addDays(today, -89), to: tomorrow };
    case 'this_month':
      return { from: firstOfMonth, to: tomorrow };
    case 'last_month':
      return { from: `${addDays(firstOfMonth, -1).slice(0, 7)}-01`, to: firstOfMonth };
    case 'this_year':
      return { from: `${today.slice(0, 4)}-01-01`, to: tomorrow };
    case 'custom':
      if (custom) return { from: custom.from, to: addDays(custom.to, 1) };
      break;
  }
  return { from: today, to: tomorrow };
}

/** Returns the first and the last day of a period, for display. */
export function periodBounds(
  value: PeriodValue,
  zone: string,
  now: Instant = Date.now(),
): PeriodBounds {
  const { period, from, to } = periodToQuery(value);
  const custom = from && to ? { from, to } : undefined;
  const range = periodRange(period, zone, now, custom);
  return {
    from: range.from,
    lastDay: addDays(range.to, -1),
    days: daysBetween(range.from, range.to),
  };
}

/** Formats a range as "05/03/2024", "01/03 – 05/03" or "18/10/2023 – 15/01/2024". */
export function periodRangeLabel({
  from,
  lastDay,
}: Pick<PeriodBounds, 'from' | 'lastDay'>): string {
  if (from === lastDay) return formatDayMonthYear(from);
  const sameYear = from.slice(0, 4) === lastDay.slice(0, 4);
  const format = sameYear ? formatDayMonth : formatDayMonthYear;
  return `${format(from)} – ${format(lastDay)}`;
}

export function periodLabel(value: PeriodValue, zone: string): string {
  return value.preset === 'custom'
    ? periodRangeLabel(periodBounds(value, zone))
    : PERIOD_LABELS[value.preset];
}

/** Returns the label for the previous period in a comparison, such as "vs. ontem". */
export function periodComparisonLabel(value: PeriodValue): string {
  const labels: Partial<Record<PeriodPreset, string>> = {
    today: 'vs. ontem',
    yesterday: 'vs. anteontem',
    '7d': 'vs. 7 dias anteriores',
    '30d': 'vs. 30 dias anteriores',
    '90d': 'vs. 90 dias anteriores',
  };
  return labels[value.preset] ?? 'vs. período anterior';
}

/** Longest period of a report: five years, each counted as a leap year. */
const mostDays = 5 * 366;

/** Returns the error message for a report's period, whose last day is included. Undefined: the period is valid. */
export function faultOfPeriod(from: DayKey, lastDay: DayKey): string | undefined {
  if (from > lastDay) return 'A data inicial deve ser antes da final';
  if (daysBetween(from, lastDay) >= mostDays) return 'Escolha no máximo 5 anos';
  return undefined;
}

/** Returns the query parameters of a period. A custom period without a valid first day becomes the last 30 days. */
export function periodToQuery(value: PeriodValue): PeriodParams {
  if (value.preset !== 'custom') return { period: value.preset };
  if (!isDayKey(value.from)) return { period: '30d' };
  return { period: 'custom', from: value.from, to: value.to ?? value.from };
}
