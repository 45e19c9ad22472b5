import {
  type ProfitRankingItem,
  type RankingOrder,
  rankingOrders,
  sortRanking,
} from '@torvi/contracts';

export const parseRankingOrder = (text: string | null): RankingOrder =>
  rankingOrders.find((order) => order === text) ?? 'score';

export interface RankingRow {
  product: ProfitRankingItem;
  /** Rank by score. Null: the product has no score, or the list isn't sorted by score. */
  place: number | null;
  /** Whether the products without a score begin with this row. A heading is shown above it. */
  opensRest: boolean;
}

export function rankingRows(
  items: readonly ProfitRankingItem[],
  order: RankingOrder,
): RankingRow[] {
  const isByScore = order === 'score';
  const firstWithoutScore = isByScore ? items.findIndex(({ score }) => score === null) : -1;
  // The server has already sorted the products by score.
  const sorted = isByScore ? items : sortRanking(items, order);
  return sorted.map((product, index) => ({
    product,
    place: isByScore && product.score !== null ? index + 1 : null,
    opensRest: index > 0 && index === firstWithoutScore,
  }));
}
