import type { Coupon } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCoupon extends Omit<Coupon, 'status'> {
  companyId: string;
}

export const coupons = new Collection('coupons', {
  columns: ({ companyId, code }: StoredCoupon) => ({ companyId, code }),
  indexes: [['companyId', 'code']],
});

/** Customers type codes as they hear them. */
export function couponWithCode(
  db: Db,
  storeId: string,
  typed: string | null,
): StoredCoupon | undefined {
  if (!typed) return undefined;
  const code = typed.replace(/\s/g, '').toUpperCase();
  return coupons.first(db, { companyId: storeId, code });
}

interface Use {
  companyId: string;
  couponCode: string | null;
  couponDiscountCents: number;
}

/** Counts a use of a coupon, or takes one back. */
export function countCoupon(
  db: Db,
  { companyId, couponCode, couponDiscountCents }: Use,
  by: 1 | -1,
) {
  const coupon = couponWithCode(db, companyId, couponCode);
  if (!coupon) return;
  coupons.change(db, coupon.id, {
    redemptionsCount: coupon.redemptionsCount + by,
    totalDiscountCents: coupon.totalDiscountCents + by * couponDiscountCents,
  });
}
