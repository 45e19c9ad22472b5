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
  /** A percentage, or an amount in cents; 0 for free shipping. */
  discountValue: withDefault(centsField, 0),
  /** The smallest subtotal that it needs. */
  minOrderCents: v.nullish(centsField, null),
  /** The most that a percentage takes off. */
  maxDiscountCents: v.nullish(centsField, null),
  /** How often it can be used, by everyone and by each customer; null means without limit. */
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

/** All of it: what the app sends when a coupon is made or edited. */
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

/** Fields that are not sent keep what is stored; the whole is then tested with `couponSchema`. */
export const couponChangeSchema = v.partial(fields);

export type CouponStatus = 'active' | 'scheduled' | 'expired' | 'exhausted' | 'inactive';

/** A discount code that customers type in the catalogue or tell the cashier. */
export interface Coupon extends CouponRequest {
  id: string;
  status: CouponStatus;
  redemptionsCount: number;
  totalDiscountCents: number;
  createdAt: string;
}
