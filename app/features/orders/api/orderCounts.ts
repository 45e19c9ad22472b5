import { useQuery } from '@tanstack/react-query';
import type { OrderCounts } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { orderKeys } from './keys.ts';

/** Loads the number of open orders by status. Separate from the lists, since the menu shows it on every page. */
export function useOrderCounts(enabled = true) {
  return useQuery({
    queryKey: orderKeys.counts,
    queryFn: ({ signal }) => api.get<OrderCounts>('/orders/counts', {}, { signal }),
    refetchInterval: 60_000,
    enabled,
  });
}
