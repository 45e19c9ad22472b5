import { useQuery } from '@tanstack/react-query';
import {
  type CoverageStatus,
  type PagedList,
  type StockCoverageParams,
  type StockCoverageReport,
  type StockFeedMovement,
  type StockItem,
  type StockItemsQuery,
  stockCoverageDefaults,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { usePersistentState } from '#core/browser/usePersistentState.ts';

/** What this device plans purchases with. */
export const useStockCoverageParams = () =>
  usePersistentState('tv.stock.coverage', stockCoverageDefaults);

interface StockCoverageQuery extends StockCoverageParams {
  days: number;
  /** Absent for what needs it most. */
  status?: CoverageStatus | undefined;
}

/** What should be bought again. It is long to work out, so a failure is shown instead of asked again. */
export function useStockCoverage(params: StockCoverageQuery, enabled: boolean) {
  return useQuery({
    queryKey: ['stock', 'coverage', params],
    queryFn: ({ signal }) =>
      api.get<StockCoverageReport>(
        '/intelligence/stock',
        { ...params, limit: 400 },
        { signal, silent: true },
      ),
    enabled,
    staleTime: 120_000,
    retry: false,
  });
}

/** The newest forecast, as far as the server tells it at once: screens may end before what was picked. */
export const readStockCoverage = (params: StockCoverageParams) =>
  api.get<StockCoverageReport>('/intelligence/stock', { ...params, limit: 1000 }, { silent: true });

/** How many things on the shelf are in this state. */
export function useStockItemsCount(filter: StockItemsQuery['filter']) {
  return useQuery({
    queryKey: ['stock', 'items-count', filter],
    queryFn: async ({ signal }) => {
      const query = { filter, pageSize: 1 };
      return (await api.get<PagedList<StockItem>>('/stock/items', query, { signal })).total;
    },
    staleTime: 60_000,
  });
}

/** What moved last in the whole shop. */
export function useStockFeed(pageSize: number) {
  return useQuery({
    queryKey: ['stock', 'feed', pageSize],
    queryFn: ({ signal }) =>
      api.get<PagedList<StockFeedMovement>>('/stock/movements', { pageSize }, { signal }),
    staleTime: 30_000,
  });
}
