import type { CouponValidateRequest, CouponValidation } from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import type { Sale } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';

type GrantedCoupon = Extract<CouponValidation, { valid: true }>;

/** Builds the request to check a coupon, with everything that its discount depends on. */
export function couponRequest(sale: Sale, code: string): CouponValidateRequest {
  return {
    code,
    items: sale.lines.map(({ productId, variantId, quantity, unitPriceCents }) => ({
      productId,
      variantId,
      quantity,
      unitPriceCents,
    })),
    customerPhone: sale.customer?.phone ?? null,
    deliveryFeeCents: sale.deliveryFeeCents,
  };
}

export function validateCoupon(
  request: CouponValidateRequest,
  options?: Pick<RequestOptions, 'maxSilenceMs'>,
): Promise<CouponValidation> {
  return api.post('/coupons/validate', request, { ...options, silent: true, once: true });
}

/** Applies a valid coupon to the cart, and saves the request with which the coupon was checked. */
export function applyCoupon(request: CouponValidateRequest, granted: GrantedCoupon) {
  const { code, discountCents, freeShipping } = granted;
  useCartStore.getState().setCoupon(code, discountCents, freeShipping);
  useCartStore.setState({ couponJudgedFor: JSON.stringify({ ...request, code }) });
}

/** Returns the coupon check that the cart still needs, as JSON. Null: no check is needed. */
export function pendingCouponRequestJson(sale: Sale): string | null {
  if (sale.couponCode === null || sale.lines.length === 0) return null;
  const question = JSON.stringify(couponRequest(sale, sale.couponCode));
  return question === sale.couponJudgedFor ? null : question;
}
