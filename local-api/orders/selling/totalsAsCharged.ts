import type { SaleTotals } from '@torvi/contracts';

/**
 * Returns the totals of an offline sale so that they equal the amount paid. Coupon and service charge may have changed
 * since the sale, so both are calculated from that amount.
 */
export function totalsAsCharged(
  totals: SaleTotals,
  chargedCents: number,
  hasCoupon: boolean,
): SaleTotals {
  const { subtotalCents, discountCents, deliveryFeeCents } = totals;
  const goodsCents = subtotalCents - discountCents;
  const addedCents = chargedCents - goodsCents - deliveryFeeCents;
  const couponDiscountCents = hasCoupon
    ? Math.min(Math.max(totals.surchargeCents - addedCents, 0), goodsCents)
    : 0;
  const surchargeCents = Math.max(addedCents + couponDiscountCents, 0);
  return {
    ...totals,
    couponDiscountCents,
    surchargeCents,
    totalCents: goodsCents - couponDiscountCents + surchargeCents + deliveryFeeCents,
  };
}
