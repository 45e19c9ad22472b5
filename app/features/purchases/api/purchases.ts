import { useQuery } from '@tanstack/react-query';
import type {
  PagedList,
  PricePreview,
  Purchase,
  PurchaseListTotals,
  PurchaseSummary,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { type PurchaseFilters, purchaseKeys } from './keys.ts';

interface PurchasePage extends PagedList<PurchaseSummary> {
  totals: PurchaseListTotals;
}

export function usePurchaseList(filters: PurchaseFilters, enabled = true) {
  return usePagedQuery<PurchaseSummary, PurchasePage>({
    queryKey: purchaseKeys.list(filters),
    path: '/purchases',
    filters,
    pageSize: 30,
    enabled,
    keepsPrevious: true,
  });
}

/** Loads a purchase. Without an id, no request is sent. */
export function usePurchase(id: string | undefined) {
  return useQuery({
    queryKey: purchaseKeys.detail(id ?? ''),
    queryFn: ({ signal }) => api.get<Purchase>(apiPath`/purchases/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

/** Loads the costs of the purchased goods with their present and suggested sale prices. */
export function usePurchasePricePreview(id: string, enabled: boolean) {
  return useQuery({
    queryKey: purchaseKeys.pricePreview(id),
    queryFn: ({ signal }) =>
      api.get<PricePreview>(apiPath`/purchases/${id}/price-preview`, {}, { signal }),
    enabled,
  });
}
