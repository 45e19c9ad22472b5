import { addDays, type DayKey, purchaseStatuses } from '@torvi/contracts';
import { asRecordId } from '#core/navigation/useRecordId.ts';

export const purchasePeriods = [
  { value: 'all', label: 'Todo o período' },
  { value: 'month', label: 'Este mês' },
  { value: 'last_month', label: 'Mês passado' },
  { value: '90d', label: 'Últimos 90 dias' },
] as const;
export type PurchasePeriod = (typeof purchasePeriods)[number]['value'];

/** What the address asks for. Whatever it can't mean counts as not said. */
export function readPurchaseFilters(params: URLSearchParams) {
  return {
    status: purchaseStatuses.find((status) => status === params.get('situacao')),
    period: purchasePeriods.find(({ value }) => value === params.get('periodo'))?.value ?? 'all',
    supplierId: asRecordId(params.get('fornecedor')),
  };
}

/** The first and the last day of a period. */
export function daysOfPeriod(
  period: PurchasePeriod,
  today: DayKey,
): { from?: DayKey; to?: DayKey } {
  const firstOfMonth = `${today.slice(0, 7)}-01`;
  const endOfLastMonth = addDays(firstOfMonth, -1);
  switch (period) {
    case 'all':
      return {};
    case 'month':
      return { from: firstOfMonth, to: today };
    case 'last_month':
      return { from: `${endOfLastMonth.slice(0, 7)}-01`, to: endOfLastMonth };
    case '90d':
      return { from: addDays(today, -89), to: today };
  }
}
