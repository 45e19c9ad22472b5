import { randomUUID } from 'node:crypto';
import type { Coupon, CouponStatus } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { orders } from '../orders/orders.ts';

type Uses = Pick<Coupon, 'redemptionsCount' | 'totalDiscountCents'>;

export interface StoredCoupon extends Omit<Coupon, 'status' | keyof Uses> {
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

/** How often a coupon was used, and what it took off the goods that stayed with the customers. */
export function usesOf(db: Db, couponId: string): Uses {
  const inForce = { couponId, status: { not: 'canceled' } } as const;
  const [used] = orders.groups(db, inForce, { by: [], sum: ['couponCents'] });
  return { redemptionsCount: used?.count ?? 0, totalDiscountCents: used?.couponCents ?? 0 };
}

/** The first that holds of what keeps a coupon from being used. */
export function statusOf(coupon: Omit<Coupon, 'status'>): CouponStatus {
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
