import {
  groupedBy,
  lineTotalCents,
  roundHalfUp,
  splitByWeight,
  sumOf,
  swappedPieces,
} from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import { presentPriceCents } from '../selling/orderItem.ts';

/**
 * A swap changes nothing of what the sale came to: the new lines cost together what the old ones did. What is only
 * swapped for another size keeps its price, and the others share the rest. The sale doesn't charge `differenceCents`.
 */
export function priceSwap(
  db: Db,
  returned: readonly StoredOrderItem[],
  items: readonly StoredOrderItem[],
): { items: StoredOrderItem[]; differenceCents: number } {
  const { pieces, left, differenceCents } = swappedPieces(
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
  // Where nothing else goes, what she only changes bears the rest.
  const hasOthers = pieces.some((piece) => !piece.returned);
  const shares = splitByWeight(
    restCents,
    // What was typed in has no price of its own.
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
      // What it costs together need not be a price times its quantity.
      unitPriceCents: isEven ? known.unitPriceCents : unitCents,
      listPriceCents: isEven ? known.listPriceCents : unitCents,
      ...(hasCoupon && { couponShare: totalCents > 0 ? couponCents / totalCents : 0 }),
    };
  });
  return { items: priced, differenceCents };
}
