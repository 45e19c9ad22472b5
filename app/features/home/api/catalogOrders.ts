import { useQuery } from '@tanstack/react-query';
import type { Order, PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

export type CatalogOrder = Pick<
  Order,
  'id' | 'number' | 'customerName' | 'createdAt' | 'totalCents' | 'status' | 'paymentStatus'
>;

/** Loads the six newest open orders from the online catalogue, and again every 90 seconds. */
export function useCatalogOrders(enabled = true) {
  const query = { view: 'orders', source: 'catalog', pageSize: 6, sort: 'recent' };
  return useQuery({
    queryKey: ['orders', 'feed', 'catalog-open'],
    queryFn: ({ signal }) =>
      api.get<PagedList<CatalogOrder>>('/orders', query, { signal, silent: true }),
    staleTime: 20_000,
    refetchInterval: 90_000,
    retry: false,
    enabled,
  });
}
