import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type {
  IntelligencePeriod,
  PagedList,
  ProductListItem,
  ProductMatrix,
  ProductPairs,
  ProfitRanking,
  SizeGrid,
  StockCoverageReport,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { usePersistentState } from '#core/browser/usePersistentState.ts';

const minuteMs = 60_000;

export const useMatrix = (days: IntelligencePeriod) =>
  useAnalysis<ProductMatrix>('matrix', { days });

export const useRanking = (days: IntelligencePeriod) =>
  useAnalysis<ProfitRanking>('ranking', { days, limit: 300 });

export const useAffinities = (days: IntelligencePeriod) =>
  useAnalysis<ProductPairs>('affinities', { days, limit: 30 });

/** From ordering until the goods arrive, and for how long they should last then. */
export interface StockCoverageParams {
  leadTimeDays: number;
  targetDays: number;
}

/** What this device plans purchases with. */
export const useStockCoverageParams = () =>
  usePersistentState<StockCoverageParams>('tv.intel.stock-params', {
    leadTimeDays: 7,
    targetDays: 30,
  });

export const useCoverage = ({ leadTimeDays, targetDays }: StockCoverageParams) =>
  useAnalysis<StockCoverageReport>('stock', { leadTimeDays, targetDays, limit: 1000 });

export interface GridQuery {
  productId?: string | undefined;
  categoryId?: string | undefined;
  days: IntelligencePeriod;
  packSize: number;
}

export const useSizeGrid = (query: GridQuery) => useAnalysis<SizeGrid>('grid', query);

/** Without a text, what sells best. */
export function useProductSearch(text: string) {
  const query = { q: text, sort: 'best_sellers', pageSize: 30, page: 1 };
  return useQuery({
    queryKey: ['intelligence', 'product-search', text],
    queryFn: ({ signal }) => api.get<PagedList<ProductListItem>>('/products', query, { signal }),
    placeholderData: keepPreviousData,
    staleTime: minuteMs,
  });
}

/** The last answer stays on screen until that of another period is here. */
function useAnalysis<Analysis>(name: string, query: object) {
  return useQuery({
    queryKey: ['intelligence', name, query],
    queryFn: ({ signal }) => api.get<Analysis>(`/intelligence/${name}`, query, { signal }),
    placeholderData: keepPreviousData,
    staleTime: 5 * minuteMs,
  });
}
