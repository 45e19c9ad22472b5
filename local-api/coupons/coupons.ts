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

/**
 * Former version of a coupon, saved when the coupon is changed or deleted. Sales that were made offline before the
 * change, and sent after it, still use this version.
 */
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

/** Returns how often a coupon was used and its total discount, without canceled orders and returned items. */
export function usesOf(db: Db, couponId: string): Uses {
  const inForce = { couponId, status: { not: 'canceled' } } as const;
  const [used] = orders.groups(db, inForce, { by: [], sum: ['couponCents'] });
  return { redemptionsCount: used?.count ?? 0, totalDiscountCents: used?.couponCents ?? 0 };
}

/** Returns the first reason why a coupon can't be used, or "active". */
export function statusOf(coupon: Omit<Coupon, 'status'>): CouponStatus {
  const { isActive, startsAt, endsAt, maxRedemptions, redemptionsCount } = coupon;
  const now = Date.now();
  if (!isActive) return 'inactive';
  if (startsAt && Date.parse(startsAt) > now) return 'scheduled';
  if (endsAt && Date.parse(endsAt) < now) return 'expired';
  return maxRedemptions !== null && redemptionsCount >= maxRedemptions ? 'exhausted' : 'active';
}

/** Returns the coupon with a code, ignoring spaces and case. With `asOf`, returns the coupon as it was at that time. */
export function couponWithCode(
  db: Db,
  companyId: string,
  typed: string | null,
  asOf?: string,
): StoredCoupon | undefined {
  if (!typed) return undefined;
  const code = typed.replace(/\s/g, '').toUpperCase();
  const asItWas = asOf
    ? formerCoupons.first(
        db,
        { companyId, code, until: { from: new Date(asOf).toISOString() } },
        { order: 'until' },
      )
    : undefined;
  if (!asItWas) return coupons.first(db, { companyId, code });
  const { couponId, until, ...coupon } = asItWas;
  return { ...coupon, id: couponId };
}
