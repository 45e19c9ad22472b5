import * as v from 'valibot';
import { orderItemSchema } from '../orders/requests.ts';
import { centsField, optionalText, trimmedText, withDefault } from '../schema/pieces.ts';

/** Asks whether a coupon applies to the goods in a cart. */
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
      /** As the store keeps it. */
      code: string;
      discountCents: number;
      freeShipping: boolean;
    };
