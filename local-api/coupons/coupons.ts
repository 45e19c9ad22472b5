import { randomUUID } from 'node:crypto';
import type { Coupon, CouponStatus } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredCoupon extends Omit<Coupon, 'status'> {
  companyId: string;
}

export const coupons = new Collection('coupons', {
  columns: ({ companyId, code }: StoredCoupon) => ({ companyId, code }),
  indexes: [['companyId', 'code'], ['companyId']],
});

/** A coupon as it was until it was changed or deleted. Sales of devices that were offline come later. */
interface FormerCoupon extends StoredCoupon {
  couponId: string;
  until: string;
}

const formerCoupons = new Collection('former_coupons', {
  columns: ({ companyId, code, until }: FormerCoupon) => ({ companyId, code, until }),
  indexes: [['companyId', 'code', 'until']],
});

export function keepFormer(db: Db, coupon: StoredCoupon) {
  const until = new Date().toISOString();
  formerCoupons.put(db, { ...coupon, id: randomUUID(), couponId: coupon.id, until });
}

/** The first that holds of what keeps a coupon from being used. */
export function statusOf(coupon: StoredCoupon): CouponStatus {
  const { isActive, startsAt, endsAt, maxRedemptions, redemptionsCount } = coupon;
  const now = Date.now();
  if (!isActive) return 'inactive';
  if (startsAt && Date.parse(startsAt) > now) return 'scheduled';
  if (endsAt && Date.parse(endsAt) < now) return 'expired';
  return maxRedemptions !== null && redemptionsCount >= maxRedemptions ? 'exhausted' : 'active';
}

/** The coupon that a code stands for, now or at an earlier moment. Customers type codes as they hear them. */
export function couponWithCode(
  db: Db,
  companyId: string,
  typed: string | null,
  at?: string,
): StoredCoupon | undefined {
  if (!typed) return undefined;
  const code = typed.replace(/\s/g, '').toUpperCase();
  const asItWas = at
    ? formerCoupons.first(
        db,
        { companyId, code, until: { from: new Date(at).toISOString() } },
        { order: 'until' },
      )
    : undefined;
  if (!asItWas) return coupons.first(db, { companyId, code });
  const { couponId, until, ...coupon } = asItWas;
  return { ...coupon, id: couponId };
}

interface Use {
  companyId: string;
  couponCode: string | null;
  couponId: string | null;
  couponDiscountCents: number;
  createdAt: string;
}

/** Counts a use of a coupon, or takes one back. One that was deleted counts no more. */
export function countCoupon(
  db: Db,
  { companyId, couponCode, couponId, couponDiscountCents, createdAt }: Use,
  by: 1 | -1,
) {
  const id = couponId ?? couponWithCode(db, companyId, couponCode, createdAt)?.id;
  const coupon = coupons.get(db, id);
  if (!coupon) return;
  coupons.change(db, coupon.id, {
    redemptionsCount: coupon.redemptionsCount + by,
    totalDiscountCents: coupon.totalDiscountCents + by * couponDiscountCents,
  });
}
