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
import { couponChannels, couponDiscountTypes, couponScopes } from './coupon.ts';

const instantField = v.pipe(v.string(), v.isoTimestamp('Data inválida'));

const fields = v.object({
  code: v.pipe(
    v.string(),
    v.trim(),
    v.toUpperCase(),
    v.minLength(3, 'Mínimo de 3 caracteres'),
    v.maxLength(30),
    v.regex(/^[A-Z0-9_-]+$/, 'Use apenas letras, números, - e _'),
  ),
  description: optionalText(200),
  discountType: choice(couponDiscountTypes),
  discountValue: withDefault(centsField, 0),
  minOrderCents: v.nullish(centsField, null),
  maxDiscountCents: v.nullish(centsField, null),
  maxRedemptions: v.nullish(integerFrom(1, 1_000_000), null),
  maxRedemptionsPerCustomer: v.nullish(integerFrom(1, 1_000), null),
  startsAt: v.nullish(instantField, null),
  endsAt: v.nullish(instantField, null),
  isActive: flag(true),
  channel: withDefault(choice(couponChannels), 'all'),
  scope: withDefault(choice(couponScopes), 'all'),
  categoryIds: withDefault(v.pipe(v.array(idField), v.maxLength(200)), []),
  productIds: withDefault(v.pipe(v.array(idField), v.maxLength(500)), []),
  firstPurchaseOnly: flag(false),
  showInCatalog: flag(false),
});

type Sent = v.InferOutput<typeof fields>;

const isPercentage = ({ discountType, discountValue }: Sent) =>
  discountType !== 'percent' || (discountValue >= 1 && discountValue <= 100);
const isAmount = ({ discountType, discountValue }: Sent) =>
  discountType !== 'fixed' || discountValue > 0;

export const couponSchema = v.pipe(
  fields,
  v.forward(v.check(isPercentage, 'Percentual entre 1 e 100'), ['discountValue']),
  v.forward(v.check(isAmount, 'Informe o valor do desconto'), ['discountValue']),
);
/** All of it: what the app sends when a coupon is made or edited. */
export type CouponRequest = Sent;

/** Fields that are not sent keep what is stored; the whole is then tested with `couponSchema`. */
export const couponChangeSchema = v.partial(fields);
