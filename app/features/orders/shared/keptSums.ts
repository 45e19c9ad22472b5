import {
  computeSaleTotals,
  keptLineCents,
  type Order,
  remainingQty,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import { soldCentsOf } from './orderFacts.ts';

/** Calculates the totals of a receipt without the returned pieces, so that they match the receipt's lines. */
export function keptSums(order: Order) {
  const { items, surchargeCents, deliveryFeeCents, couponDiscountCents, discountCents } = order;
  const subtotalCents = sumOf(items, keptLineCents);
  const lines = items.map((item) => ({ ...item, quantity: remainingQty(item) }));
  const chargedCents = subtotalCents + surchargeCents + deliveryFeeCents;
  const totalCents = Math.min(soldCentsOf(order), chargedCents);
  const reducedCents = chargedCents - totalCents;
  // `reducedCents` is the discount on the pieces that the customer keeps. It is divided between discount and coupon in
  // the same proportion as in the original order.
  const allCents = discountCents + couponDiscountCents;
  const byCouponCents =
    allCents > 0 ? roundHalfUp((reducedCents * couponDiscountCents) / allCents) : 0;
  return {
    subtotalCents,
    itemsDiscountCents: computeSaleTotals({ lines }).itemsDiscountCents,
    totalCents,
    byCouponCents,
    byDiscountCents: reducedCents - byCouponCents,
  };
}
