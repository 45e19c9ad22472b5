import { type SellersReport, sumOf } from '@torvi/contracts';
import { chartOtherColor, chartSeriesColors } from '../shared/chartColors.ts';

export type SellerShare = SellersReport['items'][number];

/** Returns a unique key for a seller in the report. Sales without a known seller have no id, only a name. */
export const sellerKey = ({ sellerId, name }: SellerShare) => sellerId ?? `sem-${name}`;

const collator = new Intl.Collator('pt-BR');

/**
 * Gives the best sellers a slice of their own in the chart. All others share one slice. Colours are assigned by name,
 * so that they stay the same when the ranking changes.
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
