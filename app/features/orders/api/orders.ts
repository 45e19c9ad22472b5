import { useQuery } from '@tanstack/react-query';
import type { Order, OrderCounts } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { orderKeys } from './keys.ts';

/** Without an id nothing is asked. */
export function useOrder(id: string | undefined) {
  return useQuery({
    queryKey: orderKeys.detail(id ?? ''),
    queryFn: ({ signal }) => api.get<Order>(apiPath`/orders/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

export function useOrderCounts(enabled = true) {
  return useQuery({
    queryKey: orderKeys.counts,
    queryFn: ({ signal }) => api.get<OrderCounts>('/orders/counts', {}, { signal }),
    refetchInterval: 60_000,
    enabled,
  });
}
