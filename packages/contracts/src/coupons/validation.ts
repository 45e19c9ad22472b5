import * as v from 'valibot';
import { orderItemSchema } from '../orders/requests.ts';
import { centsField, optionalText, trimmedText, withDefault } from '../schema/pieces.ts';

export const couponValidateSchema = v.object({
  code: v.pipe(trimmedText(40), v.minLength(1, 'Informe o código do cupom')),
  items: v.pipe(
    v.array(v.pick(orderItemSchema, ['productId', 'variantId', 'quantity', 'unitPriceCents'])),
    v.minLength(1),
    v.maxLength(500),
  ),
  customerPhone: optionalText(30),
  deliveryFeeCents: withDefault(centsField, 0),
});
export type CouponValidateRequest = v.InferInput<typeof couponValidateSchema>;

export type CouponValidation =
  | { valid: false; message: string }
  | {
      valid: true;
      /** Coupon code as the store saved it, which may differ in case from the typed one. */
      code: string;
      discountCents: number;
      freeShipping: boolean;
    };
