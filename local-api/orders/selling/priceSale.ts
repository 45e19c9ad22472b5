import {
  COUPON_REASON_MESSAGES,
  type CouponEvaluation,
  computeSaleTotals,
  type SaleTotals,
} from '@torvi/contracts';
import { couponWithCode } from '../../coupons/coupons.ts';
import { judgeCoupon } from '../../coupons/judgeCoupon.ts';
import type { Call } from '../../server/call.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import type { Draft } from './draft.ts';

export interface PricedSale {
  totals: SaleTotals;
  /** Absent when no coupon was named. */
  coupon: CouponEvaluation | undefined;
}

/** Works out what a sale costs as the counter did. */
export function priceSale(call: Call, draft: Draft): PricedSale {
  const { sent, items, sales } = draft;
  const coupon = evaluationOf(call, draft);
  const isCouponValid = coupon?.ok === true;
  const totals = computeSaleTotals({
    lines: items,
    discount: sent.discount,
    couponDiscountCents: isCouponValid ? coupon.discountCents : 0,
    deliveryFeeCents: isCouponValid && coupon.freeShipping ? 0 : sent.deliveryFeeCents,
    surchargePercent: sales.surchargeEnabled ? sales.surchargePercent : 0,
  });
  return { totals, coupon };
}

/** Notes on the lines what a coupon for some of the goods took off each: nobody paid less for the others. */
export function withCouponShares(
  items: readonly StoredOrderItem[],
  coupon: CouponEvaluation | undefined,
  couponDiscountCents: number,
): StoredOrderItem[] {
  if (!coupon?.ok || couponDiscountCents === 0 || coupon.eligibleLines.every(Boolean)) {
    return [...items];
  }
  const share = couponDiscountCents / coupon.eligibleSubtotalCents;
  return items.map((item, at) => ({ ...item, couponShare: coupon.eligibleLines[at] ? share : 0 }));
}

function evaluationOf(call: Call, { sent, items, customer }: Draft): CouponEvaluation | undefined {
  const { couponCode, deliveryFeeCents, createdOfflineAt } = sent;
  if (!couponCode) return undefined;
  const coupon = couponWithCode(call.db, call.storeId, couponCode, createdOfflineAt);
  if (!coupon) {
    return { ok: false, reason: 'not_found', message: COUPON_REASON_MESSAGES.not_found };
  }
  const purchase = { items, customerPhone: customer?.phone ?? null, deliveryFeeCents };
  if (!createdOfflineAt) return judgeCoupon(call.db, coupon, purchase);
  // The customer got it while it was still to be had.
  const asItWas = {
    ...coupon,
    isActive: true,
    maxRedemptions: null,
    maxRedemptionsPerCustomer: null,
    firstPurchaseOnly: false,
  };
  return judgeCoupon(call.db, asItWas, { ...purchase, at: new Date(createdOfflineAt) });
}
