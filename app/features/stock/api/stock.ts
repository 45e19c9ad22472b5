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

/** Returns lead time and target days for purchase suggestions. They are saved on this device. */
export const useStockCoverageParams = () =>
  usePersistentState('tv.stock.coverage', stockCoverageDefaults);

interface StockCoverageQuery extends StockCoverageParams {
  days: number;
  /** Loads only items with this status. Absent: the most urgent items of all statuses. */
  status?: CoverageStatus | undefined;
}

/**
 * Loads the stock forecast with purchase suggestions. The server takes long to calculate it, so a failed request isn't
 * repeated automatically.
 */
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

/**
 * Loads the latest forecast with up to 1,000 items. Screens load fewer, which may leave out items that the user has
 * picked.
 */
export const readStockCoverage = (params: StockCoverageParams) =>
  api.get<StockCoverageReport>('/intelligence/stock', { ...params, limit: 1000 }, { silent: true });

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

/** Loads the latest stock movements of the whole store. */
export function useStockFeed(pageSize: number) {
  return useQuery({
    queryKey: ['stock', 'feed', pageSize],
    queryFn: ({ signal }) =>
      api.get<PagedList<StockFeedMovement>>('/stock/movements', { pageSize }, { signal }),
    staleTime: 30_000,
  });
}
