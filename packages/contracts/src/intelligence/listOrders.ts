import type { ProductPair, ProfitRankingItem } from './records.ts';

// In what order long lists are read. The server sorts before it cuts them, and a screen what it has already.

export const rankingOrders = ['score', 'margem', 'pecas', 'receita'] as const;
export type RankingOrder = (typeof rankingOrders)[number];

type Ranked = Pick<ProfitRankingItem, 'score' | 'marginPercent' | 'quantity' | 'revenueCents'>;

const figures: Record<RankingOrder, (item: Ranked) => number | null> = {
  score: (item) => item.score,
  margem: (item) => item.marginPercent,
  pecas: (item) => item.quantity,
  receita: (item) => item.revenueCents,
};

/** The largest first, and last whatever has no such figure. */
export function sortRanking<Item extends Ranked>(
  items: readonly Item[],
  order: RankingOrder,
): Item[] {
  const figureOf = (item: Item) => figures[order](item) ?? Number.NEGATIVE_INFINITY;
  // Two without a figure differ by NaN, which leaves the choice to their revenue, as 0 does.
  return items.toSorted((a, b) => figureOf(b) - figureOf(a) || b.revenueCents - a.revenueCents);
}

export const pairOrders = ['frequentes', 'fortes'] as const;
export type PairOrder = (typeof pairOrders)[number];

type Paired = Pick<ProductPair, 'confidenceAB' | 'confidenceBA' | 'lift' | 'orders'>;

/** By how surely one product brings the other, whichever way they read. */
export function strongestFirst<Pair extends Paired>(pairs: readonly Pair[]): Pair[] {
  const strengthOf = ({ confidenceAB, confidenceBA }: Pair) => Math.max(confidenceAB, confidenceBA);
  return pairs.toSorted(
    (a, b) => strengthOf(b) - strengthOf(a) || b.lift - a.lift || b.orders - a.orders,
  );
}
