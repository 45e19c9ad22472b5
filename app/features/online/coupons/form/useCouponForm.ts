import type { Coupon } from '@torvi/contracts';
import { useEffect } from 'react';
import { usePageForm } from '#core/form/usePageForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useToday } from '#core/session/useToday.ts';
import type { CouponForm } from '../shared/couponForm.ts';
import { couponFaults } from './couponFaults.ts';
import { couponRequest } from './couponRequest.ts';

/** Form state and functions that each card of the coupon form receives. */
export type CouponFormState = ReturnType<typeof useCouponForm>;

/**
 * Fields that the description of a template mentions. When one of them changes, the template's description is removed.
 */
const toldByTemplate: readonly (keyof CouponForm)[] = [
  'discountType',
  'percent',
  'fixedCents',
  'minOrderCents',
  'firstPurchaseOnly',
  'scope',
];

/**
 * Manages the form's values and errors. Fields that the user hasn't changed follow the stored coupon, which others may
 * edit at the same time.
 */
export function useCouponForm(
  coupon: Coupon | undefined,
  start: CouponForm,
  taken: readonly string[],
) {
  const today = useToday();
  const { timezone } = useMe().company;
  const check = (values: CouponForm) =>
    couponFaults(values, { taken, today, storedEnd: start.endDate });
  const { value, text, ...form } = usePageForm(() => start, check, {
    isStored: coupon !== undefined,
    contentOf: (values) => couponRequest(values, timezone, coupon),
    asked: ['endDate', 'maxRedemptions', 'maxRedemptionsPerCustomer', 'categoryIds', 'productIds'],
  });
  useEffect(() => {
    if (coupon) form.follow(start);
  });

  function set(changes: Partial<CouponForm>) {
    const { values } = form.get();
    const isOutdated =
      !coupon &&
      values.description === start.description &&
      toldByTemplate.some((name) => name in changes && changes[name] !== values[name]);
    // Removes the server's error messages, since they refer to the values before this change.
    form.tellFaults({});
    form.set(isOutdated ? { ...changes, description: '' } : changes);
  }

  const faults = check(form.values);
  // A taken or invalid code is reported while the user types, before they fill in the rest of the form.
  const codeFault = form.values.code.length >= 3 ? faults['code'] : undefined;
  const errors = codeFault ? { code: codeFault, ...form.errors } : form.errors;
  return { ...form, errors, set, faults };
}
