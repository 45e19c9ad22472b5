import {
  addMonths,
  type DayKey,
  formatDayMonthYear,
  formatMonthYear,
  monthOf,
  monthRange,
} from '@torvi/contracts';
import type { EntryFilterQuery } from '../api/entries.ts';
import { type EntryFilters, entrySituations, ignoresPeriod } from '../shared/entryFilters.ts';

/**
 * Converts the filters to query parameters. Overdue entries and those due today are searched regardless of the period.
 */
export function entryQuery(filters: EntryFilters): EntryFilterQuery {
  const { type, situation, from, to, month, dateField } = filters;
  const { accountId, categoryId, supplierId, dreGroup, q } = filters;
  return {
    ...(!ignoresPeriod(filters) && { ...(from ? { from, to } : monthRange(month)), dateField }),
    status: entrySituations[situation].status,
    type: type === 'all' ? undefined : type,
    accountId: accountId || undefined,
    categoryId: categoryId || undefined,
    supplierId: supplierId || undefined,
    dreGroup: dreGroup || undefined,
    q: q || undefined,
  };
}

/**
 * Returns the last 12 months up to the end of this month, as a suggestion when a search finds nothing. Undefined: there
 * is no search text, or the search already covers these days.
 */
export function widerPeriod(
  filters: EntryFilters,
  today: DayKey,
): Pick<EntryFilters, 'from' | 'to'> | undefined {
  const { q, from, to } = filters;
  const year = { from: addMonths(today, -12), to: monthRange(monthOf(today)).to };
  const isSearched = ignoresPeriod(filters) || (from && from <= year.from && to >= year.to);
  return q !== '' && !isSearched ? year : undefined;
}

/** Returns the number of active filters in the filter sheet. On phones, the sheet also has the period and the type. */
export function countFilters(filters: EntryFilters, isPhone: boolean): number {
  const { accountId, categoryId, supplierId, dreGroup, type, dateField, from } = filters;
  const others = [type !== 'all', dateField !== 'due', from];
  return [accountId, categoryId, supplierId, dreGroup, ...(isPhone ? others : [])].filter(Boolean)
    .length;
}

/** Returns the period for the end of a sentence: "em março de 2025", as in "12 lançamentos em março de 2025". */
export function periodPhrase(filters: EntryFilters): string {
  const { situation, from, to, month } = filters;
  if (situation === 'hoje') return 'hoje';
  if (situation === 'vencidas') return 'em todos os meses';
  return from ? `de ${rangeText({ from, to })}` : `em ${formatMonthYear(month)}`;
}

export const rangeText = ({ from, to }: Pick<EntryFilters, 'from' | 'to'>) =>
  `${formatDayMonthYear(from)} a ${formatDayMonthYear(to || from)}`;
