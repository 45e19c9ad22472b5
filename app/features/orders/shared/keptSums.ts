import { keptLineCents, type Order, roundHalfUp, sumOf } from '@torvi/contracts';
import { soldCentsOf } from './orderFacts.ts';

/** Calculates the totals of a receipt without the returned pieces, so that they match the receipt's lines. */
export function keptSums(order: Order) {
  const { items, surchargeCents, deliveryFeeCents, couponDiscountCents, discountCents } = order;
  const subtotalCents = sumOf(items, keptLineCents);
  const chargedCents = subtotalCents + surchargeCents + deliveryFeeCents;
  const totalCents = Math.min(soldCentsOf(order), chargedCents);
  const reducedCents = chargedCents - totalCents;
  // Returned pieces reduce both the discount and the coupon discount. The rest is divided between the two in their
  // original proportion.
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
