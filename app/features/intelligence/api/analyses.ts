import { keepPreviousData, useQuery } from '@tanstack/react-query';
import {
  type CoverageStatus,
  type IntelligencePeriod,
  type PairOrder,
  type ProductMatrix,
  type ProductPairs,
  type ProfitRanking,
  type RankingOrder,
  type SizeGrid,
  type StockCoverageParams,
  type StockCoverageReport,
  stockCoverageDefaults,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { usePersistentState } from '#core/browser/usePersistentState.ts';

export const useMatrix = (days: IntelligencePeriod) =>
  useAnalysis<ProductMatrix>('matrix', { days });

/**
 * Loads the profit ranking, 300 products at most. `sort` decides which products these are. Undefined: those with the
 * best score.
 */
export const useRanking = (days: IntelligencePeriod, sort?: RankingOrder) =>
  useAnalysis<ProfitRanking>('ranking', { days, sort, limit: 300 });

export const useAffinities = (days: IntelligencePeriod, sort?: PairOrder) =>
  useAnalysis<ProductPairs>('affinities', { days, sort, limit: 30 });

/**
 * Returns the settings for suggested purchases: the supplier's delivery time, and for how many days of sales a purchase
 * should last. They are stored on this device, separately from those of the stock page.
 */
export const useIntelligenceStockParams = () =>
  usePersistentState('tv.intel.stock-params', stockCoverageDefaults);

/** Loads how long the stock will last, for 1000 variants at most: the most urgent ones, or those with one status. */
export const useCoverage = (
  { leadTimeDays, targetDays }: StockCoverageParams,
  status?: CoverageStatus,
) => useAnalysis<StockCoverageReport>('stock', { leadTimeDays, targetDays, status, limit: 1000 });

interface GridQuery {
  productId?: string | undefined;
  categoryId?: string | undefined;
  days: IntelligencePeriod;
  packSize: number;
}

export const useSizeGrid = (query: GridQuery) => useAnalysis<SizeGrid>('grid', query);

/** Loads an analysis. The previous one stays on screen until the new one has been loaded. */
function useAnalysis<Analysis>(name: string, query: object) {
  return useQuery({
    queryKey: ['intelligence', name, query],
    queryFn: ({ signal }) => api.get<Analysis>(`/intelligence/${name}`, query, { signal }),
    placeholderData: keepPreviousData,
    staleTime: 5 * 60_000,
  });
}
