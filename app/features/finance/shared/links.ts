import type { DayKey } from '@torvi/contracts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { type EntryLinkFilters, entryParams, paramsOf } from './entryFilters.ts';

/** Returns the URL of the entry list with these filters. Without a range of days, the list shows the current month. */
export function entriesLink(filters: EntryLinkFilters = {}): string {
  return withQuery(
    paths.entries,
    Object.fromEntries(paramsOf(Object.entries(entryParams(filters)))),
  );
}

/** Page where the user can solve a problem found in the store's figures. */
interface CheckTarget {
  screen: string;
  params?: EntryLinkFilters | undefined;
}

export function checkTargetRoute({ screen, params = {} }: CheckTarget): string {
  switch (screen) {
    case 'products':
      return paths.productsWithoutCost;
    case 'stock':
      return paths.stock;
    case 'payment_settings':
      return withQuery(paths.accounts, { rotear: 1 });
    case 'entries': {
      const { type, categoryId, dreGroup, dateField, from, to } = params;
      return entriesLink({ type, categoryId, dreGroup, dateField, from, to });
    }
    case 'cash_sessions':
      return paths.cashRegister;
    case 'orders':
      return salesBetween(params.from, params.to);
    case 'accounts':
      return paths.accounts;
    default:
      return paths.finance;
  }
}

function salesBetween(from?: DayKey, to?: DayKey): string {
  if (!from) return paths.salesHistory;
  const period = { periodo: 'custom', de: from, ate: to || from };
  return withQuery(paths.salesHistory, { ...period, situacao: 'completed' });
}
