import { keepPreviousData, useQuery } from '@tanstack/react-query';
import {
  type AbcClass,
  type CustomersAbcReport,
  type DashboardSummary,
  type FinanceSummary,
  type PeriodValue,
  type ProductsReport,
  periodToQuery,
  type ReportGranularity,
  type SalesReport,
  type SellersReport,
  type StockCoverageParams,
  type StockInsightsReport,
  type StockWindow,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';

/** Loads the shop's main figures of today, and again every two minutes. */
export function useDashboardSummary() {
  return useQuery({
    queryKey: ['dashboard'],
    queryFn: ({ signal }) => api.get<DashboardSummary>('/reports/dashboard', {}, { signal }),
    staleTime: 30_000,
    refetchInterval: 120_000,
  });
}

export function useSalesReport(
  period: PeriodValue,
  granularity: ReportGranularity | 'auto',
  enabled = true,
) {
  const query = { ...periodToQuery(period), granularity };
  return useReport<SalesReport>(['reports', 'sales'], query, enabled);
}

export type CustomerMetric = 'revenue' | 'orders';

/**
 * Loads up to 200 customers. `metric` decides whether the customers with the highest revenue or with the most orders
 * come first. `abcClass`: only customers of this class are loaded.
 */
export function useCustomersReport(
  period: PeriodValue,
  metric: CustomerMetric,
  abcClass?: AbcClass,
) {
  const query = { ...periodToQuery(period), metric, abcClass, limit: 200 };
  return useReport<CustomersAbcReport>(['reports', 'customers'], query);
}

export function useSellersReport(period: PeriodValue) {
  return useReport<SellersReport>(['reports', 'sellers'], periodToQuery(period));
}

export type ProductSort = 'revenue' | 'quantity';

export function useProductsReport(period: PeriodValue, sort: ProductSort) {
  const query = { ...periodToQuery(period), sort, limit: 20 };
  return useReport<ProductsReport>(['reports', 'products'], query);
}

export function useStockInsightsReport(days: StockWindow, planning: StockCoverageParams) {
  const query = { days, ...planning, limit: 500 };
  return useReport<StockInsightsReport>(['reports', 'stock-insights'], query);
}

export function useFinanceSummary(period: PeriodValue) {
  return useReport<FinanceSummary>(['finance', 'summary'], periodToQuery(period));
}

/**
 * Loads a report. `name` is both the start of the cache key and the path of the endpoint. The previous report stays on
 * screen until the new one has been loaded.
 */
function useReport<Report>(
  name: readonly [area: 'reports' | 'finance', report: string],
  query: object,
  enabled = true,
) {
  return useQuery({
    queryKey: [...name, query],
    queryFn: ({ signal }) => api.get<Report>(`/${name.join('/')}`, query, { signal }),
    placeholderData: keepPreviousData,
    enabled,
  });
}
