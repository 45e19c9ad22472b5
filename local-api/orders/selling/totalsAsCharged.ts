import type { SaleTotals } from '@torvi/contracts';

/**
 * The totals of a sale that was paid before the shop heard of it. Coupon and service charge may have
 * changed since, and the device names only what was paid: that is what the sale cost.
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
