import { type SellersReport, sumOf } from '@torvi/contracts';
import { chartOtherColor, chartSeriesColors } from '../shared/chartColors.ts';

export type SellerShare = SellersReport['items'][number];

/** Sales whose seller nobody knows any more still have a name. */
export const sellerKey = ({ sellerId, name }: SellerShare) => sellerId ?? `sem-${name}`;

const collator = new Intl.Collator('pt-BR');

/**
 * The sellers with a slice of their own, and the many small ones that share the last. Colours go by name, so
 * that people keep theirs when the ranking changes.
 */
export function splitSellerSlices(sellers: readonly SellerShare[]) {
  const ranking = sellers.toSorted((a, b) => b.revenueCents - a.revenueCents);
  const colors = chartSeriesColors.length;
  const own = ranking.length > colors ? colors - 1 : colors;
  const slices = ranking
    .slice(0, own)
    .sort((a, b) => collator.compare(a.name, b.name))
    .map((seller, index) => ({ seller, color: chartSeriesColors[index] ?? chartOtherColor }));
  const others = ranking.slice(own);
  return {
    ranking,
    slices,
    othersCount: others.length,
    othersCents: sumOf(others, ({ revenueCents }) => revenueCents),
  };
}
