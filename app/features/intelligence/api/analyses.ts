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

/** Ranking and pairs list the best by their first order. Where these are not all, the best by another are asked for. */
export const useRanking = (days: IntelligencePeriod, sort?: RankingOrder) =>
  useAnalysis<ProfitRanking>('ranking', { days, sort, limit: 300 });

export const useAffinities = (days: IntelligencePeriod, sort?: PairOrder) =>
  useAnalysis<ProductPairs>('affinities', { days, sort, limit: 30 });

/** What this device plans purchases with in these analyses. The stock's own page has days of its own. */
export const useIntelligenceStockParams = () =>
  usePersistentState('tv.intel.stock-params', stockCoverageDefaults);

/** Of what needs it most, or of one status alone. */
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

/** The last answer stays on screen until that of another period is here. */
function useAnalysis<Analysis>(name: string, query: object) {
  return useQuery({
    queryKey: ['intelligence', name, query],
    queryFn: ({ signal }) => api.get<Analysis>(`/intelligence/${name}`, query, { signal }),
    placeholderData: keepPreviousData,
    staleTime: 5 * 60_000,
  });
}
