import { randomUUID } from 'node:crypto';
import { coupons, type StoredCoupon } from '../coupons/coupons.ts';
import type { Db } from '../database/database.ts';
import { categories } from '../products/categories.ts';
import { momentOf } from './moments.ts';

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
  redemptionsCount: 0,
  totalDiscountCents: 0,
} satisfies Partial<StoredCoupon>;

/** One coupon for each way in which they differ. */
export function addCoupons(db: Db, companyId: string) {
  const leggings = categories.find(db, { companyId }).filter(({ name }) => name === 'Leggings');
  const add = (
    coupon: Partial<StoredCoupon> &
      Pick<StoredCoupon, 'code' | 'description' | 'discountType' | 'discountValue'>,
  ) =>
    coupons.put(db, {
      ...plainCoupon,
      createdAt: momentOf(40, 0.5),
      ...coupon,
      id: randomUUID(),
      companyId,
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
    code: 'TREINO10',
    description: '10% de desconto, até R$ 50',
    discountType: 'percent',
    discountValue: 10,
    maxDiscountCents: 50_00,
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
    description: 'Frete grátis em compras acima de R$ 150',
    discountType: 'free_shipping',
    discountValue: 0,
    minOrderCents: 150_00,
  });
  add({
    code: 'SEMANA5',
    description: 'Semana da inauguração',
    discountType: 'percent',
    discountValue: 5,
    endsAt: momentOf(30, 1),
  });
}
