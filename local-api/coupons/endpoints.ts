import {
  COUPON_REASON_MESSAGES,
  type CouponValidation,
  couponValidateSchema,
} from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { couponWithCode } from './coupons.ts';
import { judgeCoupon } from './judgeCoupon.ts';

export const couponEndpoints = [
  endpoint(
    'POST /coupons/validate',
    { access: 'sales.create', body: couponValidateSchema },
    ({ db, storeId, body }): CouponValidation => {
      const coupon = couponWithCode(db, storeId, body.code);
      if (!coupon) return { valid: false, message: COUPON_REASON_MESSAGES.not_found };
      const judged = judgeCoupon(db, coupon, body);
      if (!judged.ok) return { valid: false, message: judged.message };
      const { discountCents, freeShipping } = judged;
      return { valid: true, code: coupon.code, discountCents, freeShipping };
    },
  ),
];
