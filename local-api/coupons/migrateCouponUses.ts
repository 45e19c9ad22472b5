import type { Db } from '../database/database.ts';
import { keepOrder } from '../orders/keepOrder.ts';
import { orders } from '../orders/orders.ts';
import { couponWithCode } from './coupons.ts';

/**
 * Adds the coupon's id to older orders, which have only its code, and removes the use counts that older coupons have.
 */
export function migrateCouponUses(db: Db) {
  for (const order of orders.each(db, { couponId: null })) {
    const coupon = couponWithCode(db, order.companyId, order.couponCode, order.createdAt);
    if (coupon) keepOrder(db, { ...order, couponId: coupon.id });
  }
  db.exec(
    `update coupons set data = json_remove(data, '$.redemptionsCount', '$.totalDiscountCents')`,
  );
}
