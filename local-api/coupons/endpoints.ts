import { randomUUID } from 'node:crypto';
import {
  type AuditAction,
  COUPON_REASON_MESSAGES,
  type Coupon,
  type CouponRequest,
  type CouponValidation,
  check,
  couponChangeSchema,
  couponSchema,
  couponValidateSchema,
} from '@torvi/contracts';
import { type ChangeOf, changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import {
  coupons,
  couponWithCode,
  keepFormer,
  type StoredCoupon,
  statusOf,
  usesOf,
} from './coupons.ts';
import { judgeCouponAtCounter } from './judgeCouponAtCounter.ts';

const access = 'coupons.manage';
const missing = 'Cupom não encontrado.';

export const couponEndpoints = [
  endpoint('GET /coupons', { access, maxSeen: 1 }, ({ db, storeId: companyId }) =>
    coupons
      .find(db, { companyId }, { order: '-position' })
      .map((coupon) => couponRecord(db, coupon)),
  ),

  endpoint('POST /coupons', { access, body: couponSchema }, (call) => {
    demandFreeCode(call, call.body);
    const coupon = {
      ...call.body,
      id: randomUUID(),
      companyId: call.storeId,
      createdAt: new Date().toISOString(),
    };
    return couponRecord(call.db, coupons.put(call.db, coupon));
  }),

  endpoint('PATCH /coupons/:id', { access, body: couponChangeSchema }, (call) => {
    const before = call.named(coupons, missing);
    const checked = check(couponSchema, changed<StoredCoupon>(before, call.body));
    if (!checked.ok) throw refuse.fields(checked.fields);
    demandFreeCode(call, checked.value, before.id);
    call.auditAction = auditActionOf(call.body);
    keepFormer(call.db, before);
    return couponRecord(call.db, coupons.change(call.db, before.id, checked.value));
  }),

  endpoint('DELETE /coupons/:id', { access }, (call) => {
    const coupon = call.named(coupons, missing);
    keepFormer(call.db, coupon);
    coupons.remove(call.db, coupon.id);
  }),

  endpoint(
    'POST /coupons/validate',
    { access: 'sales.create', body: couponValidateSchema },
    ({ db, storeId, body }): CouponValidation => {
      const coupon = couponWithCode(db, storeId, body.code);
      if (!coupon) return { valid: false, message: COUPON_REASON_MESSAGES.not_found };
      const judged = judgeCouponAtCounter(db, coupon, body);
      if (!judged.ok) return { valid: false, message: judged.message };
      const { discountCents, freeShipping } = judged;
      return { valid: true, code: coupon.code, discountCents, freeShipping };
    },
  ),
];

function couponRecord(db: Db, { companyId, ...stored }: StoredCoupon): Coupon {
  const coupon = { ...stored, ...usesOf(db, stored.id) };
  return { ...coupon, status: statusOf(coupon) };
}

function demandFreeCode({ db, storeId: companyId }: Call, { code }: CouponRequest, own?: string) {
  const holder = coupons.first(db, { companyId, code });
  if (holder && holder.id !== own) {
    throw refuse.conflict(`Já existe um cupom com o código ${code}.`);
  }
}

/**
 * Returns the action for the log. A request with nothing but `isActive` comes from the switch in the list of coupons.
 */
function auditActionOf(sent: ChangeOf<CouponRequest>): AuditAction {
  if (sent.isActive === undefined || Object.keys(sent).length > 1) return 'coupon.updated';
  return sent.isActive ? 'coupon.activated' : 'coupon.deactivated';
}
