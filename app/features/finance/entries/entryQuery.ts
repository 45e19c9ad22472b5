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

/** What the server is asked for. Transfers stay out, and it sorts by the date that the period applies to. */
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
 * Returns the last 12 months and the rest of this one, for a search without results. Undefined: no text was searched
 * for, or these days were searched already.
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

/** How many filters hold that are chosen in the filter sheet: on phones that has the period and the type too. */
export function countFilters(filters: EntryFilters, isPhone: boolean): number {
  const { accountId, categoryId, supplierId, dreGroup, type, dateField, from } = filters;
  const others = [type !== 'all', dateField !== 'due', from];
  return [accountId, categoryId, supplierId, dreGroup, ...(isPhone ? others : [])].filter(Boolean)
    .length;
}

/** Follows "12 lançamentos". */
export function periodPhrase(filters: EntryFilters): string {
  const { situation, from, to, month } = filters;
  if (situation === 'hoje') return 'hoje';
  if (situation === 'vencidas') return 'em todos os meses';
  return from ? `de ${rangeText({ from, to })}` : `em ${formatMonthYear(month)}`;
}

export const rangeText = ({ from, to }: Pick<EntryFilters, 'from' | 'to'>) =>
  `${formatDayMonthYear(from)} a ${formatDayMonthYear(to || from)}`;
