/*
 * Keeps the filters of the purchase list in the URL and derives from them the query for the list.
 * Setters write to the URL, and the next render reads the new values back through
 * `readPurchaseFilters`. `search`, not `text`, goes into the query, and only if it isn't empty.
 */
import type { PurchaseStatus } from '@torvi/contracts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { useToday } from '#core/session/useToday.ts';
import { useSupplier } from '#features/suppliers/api/suppliers.ts';
import { daysOfPeriod, type PurchasePeriod, readPurchaseFilters } from './purchaseFilters.ts';

export type PurchaseFilterState = ReturnType<typeof usePurchaseFilters>;

export function usePurchaseFilters() {
  const today = useToday();
  const [params, change] = useQueryParams();
  const { status, period, supplierId } = readPurchaseFilters(params);
  const { text, setText, search, clear } = useSearchText();

  return {
    today,
    text,
    setText,
    search,
    status,
    setStatus: (next: PurchaseStatus | null) => change({ situacao: next }),
    period,
    // `all` is what a missing parameter means, so it isn't written to the URL.
    setPeriod: (next: PurchasePeriod) => change({ periodo: next === 'all' ? null : next }),
    supplierId,
    supplierName: useSupplier(supplierId).data?.name,
    setSupplier: (id: string | null) => change({ fornecedor: id }),
    count: Number(supplierId !== undefined) + Number(period !== 'all'),
    // Resets exactly the two filters that `count` counts.
    clearCounted: () => change({ fornecedor: null, periodo: null }),
    // Clears the search text too, along with the three named parameters.
    clearAll: () => clear('fornecedor', 'periodo', 'situacao'),
    query: { status, supplierId, ...daysOfPeriod(period, today), ...(search && { q: search }) },
  };
}
