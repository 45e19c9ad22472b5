import type { ProfitRankingItem } from '@torvi/contracts';

export const rankingOrders = [
  { value: 'score', label: 'Score' },
  { value: 'margem', label: 'Margem' },
  { value: 'pecas', label: 'Peças' },
  { value: 'receita', label: 'Receita' },
] as const;

export type RankingOrder = (typeof rankingOrders)[number]['value'];

export const parseRankingOrder = (text: string | null): RankingOrder =>
  rankingOrders.find(({ value }) => value === text)?.value ?? 'score';

const figures = {
  margem: (item: ProfitRankingItem) => item.marginPercent,
  pecas: (item: ProfitRankingItem) => item.quantity,
  receita: (item: ProfitRankingItem) => item.revenueCents,
};

/** The largest first, and last whatever has no such figure. The server has ordered them by score. */
export function sortRanking(items: readonly ProfitRankingItem[], order: RankingOrder) {
  if (order === 'score') return items;
  const figureOf = (item: ProfitRankingItem) => figures[order](item) ?? Number.NEGATIVE_INFINITY;
  return items.toSorted(
    (a, b) =>
      Number(figureOf(b) > figureOf(a)) - Number(figureOf(b) < figureOf(a)) ||
      b.revenueCents - a.revenueCents,
  );
}

export interface RankingRow {
  product: ProfitRankingItem;
  /** Only the order by score has places. */
  place: number | null;
  /** Those without a score begin here. */
  opensRest: boolean;
}

export function rankingRows(
  items: readonly ProfitRankingItem[],
  order: RankingOrder,
): RankingRow[] {
  const isByScore = order === 'score';
  const firstWithoutScore = isByScore ? items.findIndex(({ score }) => score === null) : -1;
  return sortRanking(items, order).map((product, index) => ({
    product,
    place: isByScore && product.score !== null ? index + 1 : null,
    opensRest: index > 0 && index === firstWithoutScore,
  }));
}
