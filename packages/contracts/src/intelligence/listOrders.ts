import type { ProductPair, ProfitRankingItem } from './records.ts';

// Sort orders that server and app share. The server sends only the first items of a long list, so it must sort the
// whole list before.

export const rankingOrders = ['score', 'margem', 'pecas', 'receita'] as const;
export type RankingOrder = (typeof rankingOrders)[number];

type Ranked = Pick<ProfitRankingItem, 'score' | 'marginPercent' | 'quantity' | 'revenueCents'>;

const figures: Record<RankingOrder, (item: Ranked) => number | null> = {
  score: (item) => item.score,
  margem: (item) => item.marginPercent,
  pecas: (item) => item.quantity,
  receita: (item) => item.revenueCents,
};

/** Sorts products by a figure, the largest first. Products without this figure come last. */
export function sortRanking<Item extends Ranked>(
  items: readonly Item[],
  order: RankingOrder,
): Item[] {
  const figureOf = (item: Item) => figures[order](item) ?? Number.NEGATIVE_INFINITY;
  // If both figures are missing, their difference is NaN, which is falsy like 0. The revenue then decides.
  return items.toSorted((a, b) => figureOf(b) - figureOf(a) || b.revenueCents - a.revenueCents);
}

export const pairOrders = ['frequentes', 'fortes'] as const;
export type PairOrder = (typeof pairOrders)[number];

type Paired = Pick<ProductPair, 'confidenceAB' | 'confidenceBA' | 'lift' | 'orders'>;

/**
 * Sorts pairs by how often buyers of one product also buy the other, in percent. This percentage differs between the
 * two products of a pair. The higher one counts.
 */
export function sortByConfidence<Pair extends Paired>(pairs: readonly Pair[]): Pair[] {
  const strengthOf = ({ confidenceAB, confidenceBA }: Pair) => Math.max(confidenceAB, confidenceBA);
  return pairs.toSorted(
    (a, b) => strengthOf(b) - strengthOf(a) || b.lift - a.lift || b.orders - a.orders,
  );
}
