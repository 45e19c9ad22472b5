import { keptLineCents, type Order, roundHalfUp, sumOf } from '@torvi/contracts';
import { soldCentsOf } from './orderFacts.ts';

/** The sums under those lines: whoever adds up a receipt gets its total, whatever came back or was swapped. */
export function keptSums(order: Order) {
  const { items, surchargeCents, deliveryFeeCents, couponDiscountCents, discountCents } = order;
  const subtotalCents = sumOf(items, keptLineCents);
  const chargedCents = subtotalCents + surchargeCents + deliveryFeeCents;
  const totalCents = Math.min(soldCentsOf(order), chargedCents);
  const reducedCents = chargedCents - totalCents;
  // Returned pieces took their share of discount and coupon with them.
  const allCents = discountCents + couponDiscountCents;
  const byCouponCents =
    allCents > 0 ? roundHalfUp((reducedCents * couponDiscountCents) / allCents) : 0;
  return {
    subtotalCents,
    totalCents,
    byCouponCents,
    byDiscountCents: reducedCents - byCouponCents,
  };
}
