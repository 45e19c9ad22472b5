import {
  type IntelligencePeriod,
  type ProductMatrix,
  type ProductMatrixClass,
  type ProductMatrixItem,
  roundToDecimals,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { judgedProducts, minOrders, shownProduct } from './judgedProducts.ts';

/** Highest change in percent that still counts as stable. */
const stablePercent = 10;

export function productMatrix(call: Call, days: IntelligencePeriod): ProductMatrix {
  const { info, salesCount, chargesPercent, cutoffs, comparesSales, judged, piecesBefore } =
    judgedProducts(call, days);
  const costVisible = call.can('products.view_cost');
  const soldBefore = piecesBefore();
  const sold = judged
    .filter(({ orders }) => orders > 0)
    .sort((a, b) => b.revenueCents - a.revenueCents);
  const items = sold
    .filter((each) => each.class !== null)
    .map((each): ProductMatrixItem => {
      return {
        ...shownProduct(call.db, each),
        class: each.class,
        sharePercent: each.sharePercent,
        avgPriceCents: Math.round(each.revenueCents / each.quantity),
        marginPercent: costVisible ? each.marginPercent : null,
        profitCents: costVisible ? each.profitCents : null,
        ...trendOf(each.quantity, soldBefore.get(each.product.id) ?? 0),
      };
    });
  const waiting = sold
    .filter((each) => each.class === null)
    .map((each) => ({ ...shownProduct(call.db, each), reason: each.reason }));

  const countOf = (name: ProductMatrixClass) => items.filter((item) => item.class === name).length;
  return {
    days,
    salesCount,
    minOrders,
    costVisible,
    chargesPercent,
    comparesSales,
    cutoffs: { ...cutoffs, marginPercent: costVisible ? cutoffs.marginPercent : null },
    counts: {
      estrela: countOf('estrela'),
      carro_chefe: countOf('carro_chefe'),
      joia_escondida: countOf('joia_escondida'),
      encalhe: countOf('encalhe'),
      waiting: waiting.length,
    },
    items,
    waiting,
    ...info,
  };
}

export function trendOf(
  quantity: number,
  before: number,
): Pick<ProductMatrixItem, 'trend' | 'trendPercent'> {
  if (before <= 0) return { trend: 'new', trendPercent: null };
  const trendPercent = roundToDecimals(((quantity - before) * 100) / before, 1);
  if (Math.abs(trendPercent) <= stablePercent) return { trend: 'stable', trendPercent };
  return { trend: trendPercent > 0 ? 'up' : 'down', trendPercent };
}
