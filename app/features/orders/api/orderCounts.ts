import { useQuery } from '@tanstack/react-query';
import type { OrderCounts } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { orderKeys } from './keys.ts';

/** Apart from the lists, since every page shows it beside its menu. */
export function useOrderCounts(enabled = true) {
  return useQuery({
    queryKey: orderKeys.counts,
    queryFn: ({ signal }) => api.get<OrderCounts>('/orders/counts', {}, { signal }),
    refetchInterval: 60_000,
    enabled,
  });
}
