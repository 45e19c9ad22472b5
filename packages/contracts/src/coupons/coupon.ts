import * as v from 'valibot';
import {
  centsField,
  choice,
  flag,
  idField,
  integerFrom,
  optionalText,
  withDefault,
} from '../schema/pieces.ts';

const instantField = v.pipe(v.string(), v.isoTimestamp('Data inválida'));

export const maxCouponCodeLength = 30;
export const maxCouponTextLength = 200;

const fields = v.object({
  code: v.pipe(
    v.string(),
    v.trim(),
    v.toUpperCase(),
    v.minLength(3, 'Mínimo de 3 caracteres'),
    v.maxLength(maxCouponCodeLength),
    v.regex(/^[A-Z0-9_-]+$/, 'Use apenas letras, números, - e _'),
  ),
  description: optionalText(maxCouponTextLength),
  discountType: choice(['percent', 'fixed', 'free_shipping']),
  /** Percentage or amount in cents, depending on `discountType`. 0 for free shipping. */
  discountValue: withDefault(centsField, 0),
  /** Smallest subtotal for which the coupon is valid. Null: no minimum. */
  minOrderCents: v.nullish(centsField, null),
  /** Highest discount that the coupon gives. Null: no limit. */
  maxDiscountCents: v.nullish(centsField, null),
  /** Number of times that the coupon can be used, by all customers together and by each of them. Null: no limit. */
  maxRedemptions: v.nullish(integerFrom(1, 1_000_000), null),
  maxRedemptionsPerCustomer: v.nullish(integerFrom(1, 1_000), null),
  startsAt: v.nullish(instantField, null),
  endsAt: v.nullish(instantField, null),
  isActive: flag(true),
  channel: withDefault(choice(['all', 'catalog', 'pos']), 'all'),
  scope: withDefault(choice(['all', 'categories', 'products']), 'all'),
  categoryIds: withDefault(v.pipe(v.array(idField), v.maxLength(200)), []),
  productIds: withDefault(v.pipe(v.array(idField), v.maxLength(500)), []),
  firstPurchaseOnly: flag(false),
  showInCatalog: flag(false),
});

/** All editable fields of a coupon. The app always sends all of them, also to change a coupon. */
export type CouponRequest = v.InferOutput<typeof fields>;
export type CouponDiscountType = CouponRequest['discountType'];
export type CouponChannel = CouponRequest['channel'];

const isPercentage = ({ discountType, discountValue }: CouponRequest) =>
  discountType !== 'percent' || (discountValue >= 1 && discountValue <= 100);
const isAmount = ({ discountType, discountValue }: CouponRequest) =>
  discountType !== 'fixed' || discountValue > 0;

export const couponSchema = v.pipe(
  fields,
  v.forward(v.check(isPercentage, 'Percentual entre 1 e 100'), ['discountValue']),
  v.forward(v.check(isAmount, 'Informe o valor do desconto'), ['discountValue']),
);

/** Body of a change to a coupon. Absent fields keep their stored value; the result must then pass `couponSchema`. */
export const couponChangeSchema = v.partial(fields);

export type CouponStatus = 'active' | 'scheduled' | 'expired' | 'exhausted' | 'inactive';

/** Discount code that customers enter in the catalogue or tell the cashier. */
export interface Coupon extends CouponRequest {
  id: string;
  status: CouponStatus;
  redemptionsCount: number;
  totalDiscountCents: number;
  createdAt: string;
}
