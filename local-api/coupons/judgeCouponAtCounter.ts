import {
  COUPON_REASON_MESSAGES,
  type CouponEvaluation,
  type CouponLine,
  type CouponReason,
  chargedPriceCents,
  evaluateCoupon,
  lineTotalCents,
  normalizeWhatsapp,
} from '@torvi/contracts';
import { customerWithPhone } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { orders } from '../orders/orders.ts';
import { products } from '../products/products.ts';
import { type StoredCoupon, usesOf } from './coupons.ts';

interface Purchase {
  items: readonly PurchasedItem[];
  customerPhone: string | null;
  deliveryFeeCents: number;
  at?: Date;
}

interface PurchasedItem {
  productId: string | null;
  variantId: string | null;
  quantity: number;
  unitPriceCents: number | null;
}

/** Checks whether a coupon applies to a sale at the counter, and calculates its discount. */
export function judgeCouponAtCounter(
  db: Db,
  coupon: StoredCoupon,
  purchase: Purchase,
): CouponEvaluation {
  const { items, customerPhone, deliveryFeeCents, at } = purchase;
  const lines = items.map((item) => couponLine(db, coupon, item));
  const used = { ...coupon, ...usesOf(db, coupon.id) };
  const evaluation = evaluateCoupon(used, lines, 'pos', deliveryFeeCents, at);
  const obstacle = evaluation.ok && obstacleOfCustomer(db, coupon, customerPhone);
  return obstacle ? { ok: false, ...obstacle } : evaluation;
}

function couponLine(
  db: Db,
  { companyId }: StoredCoupon,
  { productId, variantId, quantity, ...item }: PurchasedItem,
): CouponLine {
  const named = products.get(db, productId);
  const product = named?.companyId === companyId ? named : undefined;
  const variant = product?.variants.find(({ id }) => id === variantId);
  const unitPriceCents = item.unitPriceCents ?? (product ? chargedPriceCents(product, variant) : 0);
  const totalCents = lineTotalCents(quantity, unitPriceCents);
  return { totalCents, productId: product?.id ?? null, categoryId: product?.categoryId };
}

/**
 * Returns why this customer can't use the coupon. Undefined: nothing prevents it. Coupons that each customer can use
 * only a limited number of times need a customer whose phone number is saved.
 */
function obstacleOfCustomer(
  db: Db,
  { id, companyId, firstPurchaseOnly, maxRedemptionsPerCustomer }: StoredCoupon,
  phone: string | null,
): { reason: CouponReason; message: string } | undefined {
  if (!firstPurchaseOnly && maxRedemptionsPerCustomer === null) return undefined;
  const reason = firstPurchaseOnly ? 'first_purchase_only' : 'per_customer_limit';
  const customer = customerWithPhone(db, companyId, normalizeWhatsapp(phone));
  if (!customer) {
    return { reason, message: 'Este cupom é pessoal: escolha um cliente com telefone cadastrado.' };
  }
  const purchases = { customerId: customer.id, status: { not: 'canceled' } } as const;
  const isUsedUp = firstPurchaseOnly
    ? orders.count(db, purchases) > 0
    : orders.count(db, { ...purchases, couponId: id }) >= (maxRedemptionsPerCustomer ?? 0);
  return isUsedUp ? { reason, message: COUPON_REASON_MESSAGES[reason] } : undefined;
}
