import { useQuery } from '@tanstack/react-query';
import type { Order, OrderListItem, OrderListQuery, PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { orderKeys } from './keys.ts';

/** Without an id nothing is asked. */
export function useOrder(id: string | undefined) {
  return useQuery({
    queryKey: orderKeys.detail(id ?? ''),
    queryFn: ({ signal }) => api.get<Order>(apiPath`/orders/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

export type OrderFilters = Omit<OrderListQuery, 'page' | 'pageSize'>;

/** The sales of a period come with their number and sum, without canceled and returned ones. */
export interface OrderPage extends PagedList<OrderListItem> {
  summary?: { salesCount?: number; totalCents: number };
}

/** What the board lists. Others change it all the time. */
export function useOrderList(filters: OrderFilters) {
  return usePagedQuery<OrderListItem, OrderPage>({
    queryKey: orderKeys.list(filters),
    path: '/orders',
    filters,
    pageSize: 30,
    refetchInterval: 60_000,
  });
}

/** Sales that are over, canceled ones among them. */
export function useSalesHistory(filters: OrderFilters) {
  return usePagedQuery<OrderListItem, OrderPage>({
    queryKey: orderKeys.sales(filters),
    path: '/orders',
    filters: { ...filters, view: 'sales' },
    pageSize: 50,
  });
}

/** Whether the shop has ever sold anything. */
export function useHasSales() {
  return useQuery({
    queryKey: orderKeys.sales({ isProbe: true }),
    queryFn: async () => {
      const query = { view: 'sales', pageSize: 1 };
      const { total } = await api.get<PagedList<OrderListItem>>('/orders', query);
      return total > 0;
    },
    staleTime: 60_000,
  });
}
