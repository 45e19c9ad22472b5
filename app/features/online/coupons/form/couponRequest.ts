/*
 * Converts between a stored coupon and the form. The form has no nulls: an absent date or limit is
 * an empty string and an absent amount is 0, and `couponRequest` turns these back into null. Dates
 * are whole days of the store in the form but instants in the request, so both directions need the
 * same time zone.
 */
import {
  addDays,
  type Coupon,
  type CouponRequest,
  type DayKey,
  localDayKey,
  startOfDayInZone,
} from '@torvi/contracts';
import { blankCoupon, type CouponForm } from '../shared/couponForm.ts';

/**
 * The discount value goes to the field of its own type. The other field gets the blank form's
 * value, ready in case the user switches the type.
 */
export function couponToForm(coupon: Coupon, zone: string): CouponForm {
  const { discountType, discountValue } = coupon;
  return {
    code: coupon.code,
    description: coupon.description ?? '',
    discountType,
    percent: discountType === 'percent' ? discountValue : blankCoupon.percent,
    fixedCents: discountType === 'fixed' ? discountValue : blankCoupon.fixedCents,
    minOrderCents: coupon.minOrderCents ?? 0,
    maxDiscountCents: coupon.maxDiscountCents ?? 0,
    startDate: dayOf(coupon.startsAt, zone),
    endDate: dayOf(coupon.endsAt, zone),
    maxRedemptions: String(coupon.maxRedemptions || ''),
    maxRedemptionsPerCustomer: String(coupon.maxRedemptionsPerCustomer || ''),
    isActive: coupon.isActive,
    channel: coupon.channel,
    scope: coupon.scope,
    categoryIds: coupon.categoryIds,
    productIds: coupon.productIds,
    firstPurchaseOnly: coupon.firstPurchaseOnly,
    showInCatalog: coupon.showInCatalog,
  };
}

const dayOf = (instant: string | null, zone: string): DayKey =>
  instant === null ? '' : localDayKey(instant, zone);

/** Returns the percentage, or the amount in cents, depending on the type of discount. Free shipping has 0. */
export function discountValueOf({ discountType, percent, fixedCents }: CouponForm): number {
  // 20 % gives 20 and R$ 20 gives 2000, so the number means nothing without the type beside it.
  return { percent, fixed: fixedCents, free_shipping: 0 }[discountType];
}

/** Builds the request. Values that don't apply to the chosen discount type, scope or channel are left out. */
export function couponRequest(form: CouponForm, zone: string, coupon?: Coupon): CouponRequest {
  const { discountType, channel, scope, startDate, endDate } = form;
  // `chosen` is a function so that the instant is calculated only for a day that is filled in and
  // differs from the stored one. An emptied day gives null even if an instant was stored.
  const instantOf = (day: DayKey, stored: string | null | undefined, chosen: () => number) => {
    if (day === '') return null;
    // Another client may have stored a time of day. That time is kept unless the user changes the day.
    const isSameDay = stored && localDayKey(stored, zone) === day;
    return isSameDay ? stored : new Date(chosen()).toISOString();
  };
  // `|| null` covers 0 and the empty string, since `Number('')` is 0. The last day counts in full:
  // the end is one second before the next day starts in the store, so 31 March ends at 23:59:59.
  return {
    code: form.code,
    description: form.description.trim() || null,
    discountType,
    discountValue: discountValueOf(form),
    minOrderCents: form.minOrderCents || null,
    maxDiscountCents: (discountType === 'percent' && form.maxDiscountCents) || null,
    maxRedemptions: Number(form.maxRedemptions) || null,
    maxRedemptionsPerCustomer: Number(form.maxRedemptionsPerCustomer) || null,
    startsAt: instantOf(startDate, coupon?.startsAt, () => startOfDayInZone(startDate, zone)),
    endsAt: instantOf(
      endDate,
      coupon?.endsAt,
      () => startOfDayInZone(addDays(endDate, 1), zone) - 1000,
    ),
    isActive: form.isActive,
    channel,
    scope,
    categoryIds: scope === 'categories' ? form.categoryIds : [],
    productIds: scope === 'products' ? form.productIds : [],
    firstPurchaseOnly: form.firstPurchaseOnly,
    showInCatalog: channel !== 'pos' && form.showInCatalog,
  };
}
