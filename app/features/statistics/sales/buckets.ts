import {
  type DayKey,
  formatDayMonth,
  formatMonthYear,
  type ReportGranularity,
  reportGranularities,
  WEEKDAY_LONG,
  WEEKDAY_SHORT,
  weekdayIndex,
} from '@torvi/contracts';

export const granularityTexts: Record<ReportGranularity, { label: string; best: string }> = {
  hour: { label: 'Hora', best: 'Melhor horário' },
  day: { label: 'Dia', best: 'Melhor dia' },
  week: { label: 'Semana', best: 'Melhor semana' },
  month: { label: 'Mês', best: 'Melhor mês' },
};

/**
 * Returns the intervals into which a period of this length can be divided without getting too few or too many columns.
 */
export function granularityOptions(days: number): ReportGranularity[] {
  const fits: Record<ReportGranularity, boolean> = {
    hour: days <= 2,
    day: days >= 2 && days <= 92,
    week: days >= 14,
    month: days >= 60,
  };
  return reportGranularities.filter((granularity) => fits[granularity]);
}

/**
 * Returns the title of an interval: "Ter, 05/03 · 14h–15h", "terça-feira, 05/03", "Semana de 03/03" or "março de 2025".
 */
export function bucketTitle(
  key: string,
  granularity: ReportGranularity,
  weekdays: readonly string[] = WEEKDAY_LONG,
): string {
  const day: DayKey = key.slice(0, 10);
  switch (granularity) {
    case 'hour':
      return `${WEEKDAY_SHORT[weekdayIndex(day)]}, ${formatDayMonth(day)} · ${hourRange(Number(key.slice(11, 13)))}`;
    case 'day':
      return `${weekdays[weekdayIndex(day)]}, ${formatDayMonth(day)}`;
    case 'week':
      return `Semana de ${formatDayMonth(day)}`;
    case 'month':
      return formatMonthYear(key);
  }
}

/** Formats an hour as a time range: 14 → "14h–15h". */
export const hourRange = (hour: number) => `${hour}h–${hour + 1}h`;
