import { type DayKey, PERIOD_LABELS, periodBounds, purchaseStatuses } from '@torvi/contracts';
import { asRecordId } from '#core/navigation/useRecordId.ts';

export const purchasePeriods = [
  { value: 'all', label: 'Todo o período' },
  { value: 'month', label: PERIOD_LABELS.this_month },
  { value: 'last_month', label: PERIOD_LABELS.last_month },
  { value: '90d', label: PERIOD_LABELS['90d'] },
] as const;
export type PurchasePeriod = (typeof purchasePeriods)[number]['value'];

/** Reads the filters from the URL. Invalid values are ignored. */
export function readPurchaseFilters(params: URLSearchParams) {
  return {
    status: purchaseStatuses.find((status) => status === params.get('situacao')),
    period: purchasePeriods.find(({ value }) => value === params.get('periodo'))?.value ?? 'all',
    supplierId: asRecordId(params.get('fornecedor')),
  };
}

/** Returns the first and last day of a period. Empty: purchases of all days are shown. */
export function daysOfPeriod(
  period: PurchasePeriod,
  today: DayKey,
): { from?: DayKey; to?: DayKey } {
  if (period === 'all') return {};
  const preset = period === 'month' ? 'this_month' : period;
  // `today` is a date without a time, which `periodBounds` reads as midnight in UTC. So the period must be calculated
  // in UTC too.
  const { from, lastDay } = periodBounds({ preset }, 'UTC', today);
  return { from, to: lastDay };
}
