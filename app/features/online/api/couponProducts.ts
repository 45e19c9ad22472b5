import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { PagedList, ProductListItem } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { productKeys } from '#features/products/api/keys.ts';

const minute = 60_000;
const pickerKey = [...productKeys.products, 'coupon-picker'] as const;

function readProducts(query: { q?: string; pageSize: number }, signal: AbortSignal) {
  const sorted = { ...query, sort: 'name' };
  return api.get<PagedList<ProductListItem>>('/products', sorted, { signal });
}

/** Searches products by name or code, inactive ones included. Returns the first 30. */
export function useCouponProductSearch(q: string, enabled: boolean) {
  return useQuery({
    queryKey: [...pickerKey, 'search', q],
    queryFn: ({ signal }) => readProducts({ ...(q !== '' && { q }), pageSize: 30 }, signal),
    staleTime: minute / 2,
    placeholderData: keepPreviousData,
    enabled,
  });
}

/** Loads up to 500 products, to show the names of those that a saved coupon applies to. */
export function useCouponProductNames(enabled: boolean) {
  return useQuery({
    queryKey: [...pickerKey, 'names'],
    queryFn: ({ signal }) => readProducts({ pageSize: 500 }, signal),
    staleTime: 5 * minute,
    enabled,
  });
}
