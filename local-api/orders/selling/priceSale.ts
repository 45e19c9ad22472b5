import {
  COUPON_REASON_MESSAGES,
  type CouponEvaluation,
  computeSaleTotals,
  type SaleTotals,
} from '@torvi/contracts';
import { couponWithCode } from '../../coupons/coupons.ts';
import { judgeCouponAtCounter } from '../../coupons/judgeCouponAtCounter.ts';
import type { Call } from '../../server/call.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import type { Draft } from './draft.ts';

export interface PricedSale {
  totals: SaleTotals;
  /** Result of checking the coupon. Undefined: the order has no coupon. */
  coupon: CouponEvaluation | undefined;
}

/** Calculates the totals of an order in the same way as the app does at the counter. */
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

/**
 * Adds to each item the share of its price that the coupon took off, if the coupon is valid for only some of the goods.
 * Refunds are calculated from these shares.
 */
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
  if (!createdOfflineAt) return judgeCouponAtCounter(call.db, coupon, purchase);
  // An offline sale has already given the discount, so limits that the coupon has reached since then don't count.
  const asItWas = {
    ...coupon,
    isActive: true,
    maxRedemptions: null,
    maxRedemptionsPerCustomer: null,
    firstPurchaseOnly: false,
  };
  return judgeCouponAtCounter(call.db, asItWas, { ...purchase, at: new Date(createdOfflineAt) });
}
