import { QueryObserver, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import {
  maxSearchLength,
  type Order,
  type OrderListItem,
  type OrderListQuery,
  type PagedList,
  type SalesSummary,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { orderKeys } from './keys.ts';

export const fetchOrder = (id: string, options?: { signal: AbortSignal }) =>
  api.get<Order>(apiPath`/orders/${id}`, {}, options);

const orderQuery = (id: string) =>
  queryOptions({
    queryKey: orderKeys.detail(id),
    queryFn: ({ signal }) => fetchOrder(id, { signal }),
  });

/** Loads an order. Without an id, no request is sent. */
export const useOrder = (id: string | undefined) =>
  useQuery({ ...orderQuery(id ?? ''), enabled: Boolean(id) });

/** Returns a function that creates an observer of an order, for code that outlives its component, such as a toast. */
export function useOrderObserver() {
  const client = useQueryClient();
  return (id: string) => new QueryObserver(client, orderQuery(id));
}

export type OrderFilters = Omit<OrderListQuery, 'page' | 'pageSize'>;

export interface OrderPage extends PagedList<OrderListItem> {
  /** Summary of the whole list, not only of this page. Absent: the list isn't the sales history. */
  summary?: SalesSummary;
}

/** Loads the orders for the board, and reloads them every minute, since customers and other users change them. */
export function useOrderList(filters: OrderFilters) {
  return usePagedQuery<OrderListItem, OrderPage>({
    queryKey: orderKeys.list(filters),
    path: '/orders',
    filters,
    pageSize: 30,
    refetchInterval: 60_000,
  });
}

/** Loads completed and canceled sales. */
export function useSalesHistory(filters: OrderFilters) {
  return usePagedQuery<OrderListItem, OrderPage>({
    queryKey: orderKeys.sales(filters),
    path: '/orders',
    filters: { ...filters, view: 'sales' },
    pageSize: 50,
  });
}

/**
 * Tells whether the store has any sales in its history, canceled ones included. With a search text, tells whether it
 * finds any.
 */
export function useHasSales(search = '') {
  return useQuery({
    queryKey: orderKeys.sales({ isProbe: true, ...(search && { q: search }) }),
    queryFn: async () => {
      const q = search.slice(0, maxSearchLength);
      const query = { view: 'sales', pageSize: 1, ...(q && { q }) };
      const { total } = await api.get<PagedList<OrderListItem>>('/orders', query);
      return total > 0;
    },
    staleTime: 60_000,
  });
}
