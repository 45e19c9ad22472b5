import { randomUUID } from 'node:crypto';
import { percentOf } from '@torvi/contracts';
import { coupons, type StoredCoupon } from '../coupons/coupons.ts';
import type { Db } from '../database/database.ts';
import { categories } from '../products/categories.ts';
import type { Deal } from './deals.ts';
import { momentOf, openedDaysAgo } from './moments.ts';

const plainCoupon = {
  minOrderCents: null,
  maxDiscountCents: null,
  maxRedemptions: null,
  maxRedemptionsPerCustomer: null,
  startsAt: null,
  endsAt: null,
  isActive: true,
  channel: 'all',
  scope: 'all',
  categoryIds: [],
  productIds: [],
  firstPurchaseOnly: false,
  showInCatalog: false,
} satisfies Partial<StoredCoupon>;

export function addCoupons(db: Db, companyId: string) {
  const leggings = categories.find(db, { companyId }).filter(({ name }) => name === 'Leggings');
  const add = (
    coupon: Partial<StoredCoupon> &
      Pick<StoredCoupon, 'code' | 'description' | 'discountType' | 'discountValue'>,
  ) =>
    coupons.put(db, {
      ...plainCoupon,
      createdAt: momentOf(openedDaysAgo, 0),
      ...coupon,
      id: randomUUID(),
      companyId,
    });
  add({
    code: 'SEMANA5',
    description: 'Semana da inauguração',
    discountType: 'percent',
    discountValue: 5,
    endsAt: momentOf(30, 1),
  });
  add({
    code: 'BEMVINDA10',
    description: '10% de desconto na primeira compra',
    discountType: 'percent',
    discountValue: 10,
    firstPurchaseOnly: true,
    maxRedemptionsPerCustomer: 1,
    showInCatalog: true,
  });
  add({
    code: 'VERAO15',
    description: 'Chegada da coleção de verão',
    discountType: 'percent',
    discountValue: 15,
    startsAt: momentOf(-7, 0),
    endsAt: momentOf(-21, 1),
    channel: 'catalog',
  });
  add({
    code: 'TREINO10',
    description: '10% de desconto, até R$ 50',
    discountType: 'percent',
    discountValue: 10,
    maxDiscountCents: 50_00,
    maxRedemptions: 100,
  });
  add({
    code: 'LEGGING15',
    description: '15% de desconto nas leggings',
    discountType: 'percent',
    discountValue: 15,
    channel: 'pos',
    scope: 'categories',
    categoryIds: leggings.map(({ id }) => id),
  });
  add({
    code: 'VOLTE20',
    description: 'R$ 20 de desconto em compras acima de R$ 200',
    discountType: 'fixed',
    discountValue: 20_00,
    minOrderCents: 200_00,
  });
  add({
    code: 'FRETEGRATIS',
    description: 'Frete grátis em compras acima de R$ 199',
    discountType: 'free_shipping',
    discountValue: 0,
    minOrderCents: 199_00,
  });
}

/**
 * Returns the coupon of a demo sale. Registered customers use a coupon for large purchases. Other customers use one for
 * large payments with Pix. Undefined: the sale has no coupon.
 */
export function couponOf({ source, customer, method }: Deal, subtotalCents: number) {
  if (source !== 'pos' || method === 'store_credit') return undefined;
  if (customer && subtotalCents >= 200_00) return { code: 'VOLTE20', discountCents: 20_00 };
  if (customer || method !== 'pix' || subtotalCents < 150_00) return undefined;
  return { code: 'TREINO10', discountCents: Math.min(50_00, percentOf(subtotalCents, 10)) };
}
