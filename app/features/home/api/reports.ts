import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type { DashboardSummary, Order, PagedList, SalesReport } from '@torvi/contracts';
import { api } from '#core/api/client.ts';

const secondMs = 1_000;

/** How the shop is doing today. */
export function useDashboardSummary() {
  return useQuery({
    queryKey: ['dashboard'],
    queryFn: ({ signal }) => api.get<DashboardSummary>('/reports/dashboard', {}, { signal }),
    staleTime: 30 * secondMs,
    refetchInterval: 120 * secondMs,
  });
}

/** The last 30 days, one by one. */
export function useMonthOfSales(enabled: boolean) {
  const query = { period: '30d', granularity: 'day' };
  return useQuery({
    queryKey: ['reports', 'sales', query],
    queryFn: ({ signal }) => api.get<SalesReport>('/reports/sales', query, { signal }),
    placeholderData: keepPreviousData,
    staleTime: 0,
    enabled,
  });
}

/** The orders of the catalogue that wait for the shop, the newest first. */
export function useCatalogOrders(enabled: boolean) {
  const query = { view: 'orders', source: 'catalog', pageSize: 6, sort: 'recent' };
  return useQuery({
    queryKey: ['orders', 'feed', 'catalog-open'],
    queryFn: ({ signal }) =>
      api.get<PagedList<CatalogOrder>>('/orders', query, { signal, silent: true }),
    staleTime: 20 * secondMs,
    refetchInterval: 90 * secondMs,
    retry: false,
    enabled,
  });
}

export type CatalogOrder = Pick<
  Order,
  'id' | 'number' | 'customerName' | 'createdAt' | 'totalCents' | 'status' | 'paymentStatus'
>;
