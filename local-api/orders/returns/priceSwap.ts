import {
  computeSwapPrices,
  groupedBy,
  lineTotalCents,
  roundHalfUp,
  splitByWeight,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import { presentPriceCents } from '../selling/orderItem.ts';

/**
 * Prices the pieces that a customer takes in an exchange, so that the sale's total stays the same. Another size of the
 * same product keeps the price of the returned piece; all other pieces share the rest. `differenceCents`: what the new
 * pieces cost more today, which this sale doesn't charge.
 */
export function priceSwap(
  db: Db,
  returned: readonly StoredOrderItem[],
  items: readonly StoredOrderItem[],
): { items: StoredOrderItem[]; differenceCents: number } {
  const { pieces, left, differenceCents } = computeSwapPrices(
    returned.map((piece) => ({ ...piece, presentPriceCents: presentPriceCents(db, piece) })),
    items.map((item) => ({
      ...item,
      item,
      priceCents: item.productId ? item.unitPriceCents : null,
    })),
  );
  const restCents = sumOf(left, ({ totalCents }) => totalCents);
  const restCouponCents = sumOf(left, (piece) => piece.totalCents * (piece.couponShare ?? 0));
  const restCouponShare = restCents > 0 ? restCouponCents / restCents : 0;
  // The rest of the price is shared by the pieces of other products. If there are none, all new pieces share it.
  const hasOthers = pieces.some((piece) => !piece.returned);
  const shares = splitByWeight(
    restCents,
    // The weight is at least 1 cent, so that items without a current price also get a share.
    pieces.map((piece) => (piece.returned && hasOthers ? 0 : Math.max(1, piece.cents))),
  );
  const hasCoupon = returned.some(({ couponShare }) => couponShare !== undefined);
  const parts = pieces.map(({ taken: { item }, cents, returned: same }, index) => {
    const keptCents = same ? cents : 0;
    const shareCents = shares[index] ?? 0;
    const couponCents = keptCents * (same?.couponShare ?? 0) + shareCents * restCouponShare;
    return { item, same, totalCents: keptCents + shareCents, couponCents };
  });

  const priced = [...groupedBy(parts, ({ item }) => item)].map(([item, ofIt]) => {
    const totalCents = sumOf(ofIt, (part) => part.totalCents);
    const couponCents = sumOf(ofIt, (part) => part.couponCents);
    const known = ofIt[0]?.same ?? { ...item, listPriceCents: item.unitPriceCents };
    const isEven = lineTotalCents(item.quantity, known.unitPriceCents) === totalCents;
    const unitCents = roundHalfUp(totalCents / item.quantity);
    return {
      ...item,
      totalCents,
      // If the line's total isn't the quantity times the known price, the unit price is the rounded average.
      unitPriceCents: isEven ? known.unitPriceCents : unitCents,
      listPriceCents: isEven ? known.listPriceCents : unitCents,
      ...(hasCoupon && { couponShare: totalCents > 0 ? couponCents / totalCents : 0 }),
    };
  });
  return { items: priced, differenceCents };
}
