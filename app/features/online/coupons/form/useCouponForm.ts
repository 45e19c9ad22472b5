import type { Coupon } from '@torvi/contracts';
import { useEffect } from 'react';
import { usePageForm } from '#core/form/usePageForm.ts';
import { useToday } from '#core/session/useToday.ts';
import type { CouponForm } from '../shared/couponForm.ts';
import { couponFaults } from './couponFaults.ts';

/** What every card of the form is given. */
export type CouponFormState = ReturnType<typeof useCouponForm>;

/** What the text of a template speaks of. */
const toldByTemplate: readonly (keyof CouponForm)[] = [
  'discountType',
  'percent',
  'fixedCents',
  'minOrderCents',
  'firstPurchaseOnly',
  'scope',
];

/** The state of the form. What the user has not touched follows the coupon, which others may change too. */
export function useCouponForm(
  coupon: Coupon | undefined,
  start: CouponForm,
  taken: readonly string[],
) {
  const today = useToday();
  const check = (values: CouponForm) =>
    couponFaults(values, { taken, today, storedEnd: start.endDate });
  const { value, text, ...form } = usePageForm(() => start, check, {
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
    // The server objected to the coupon as it was.
    form.tellFaults({});
    form.set(isOutdated ? { ...changes, description: '' } : changes);
  }

  const faults = check(form.values);
  // Nobody should fill in all the rest for a code that is taken.
  const codeFault = form.values.code.length >= 3 ? faults['code'] : undefined;
  const errors = codeFault ? { code: codeFault, ...form.errors } : form.errors;
  return { ...form, errors, set, faults };
}
