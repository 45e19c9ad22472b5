import type { Coupon, CouponStatus, StatusTone } from '@torvi/contracts';

interface CouponStatusMeta {
  label: string;
  tone: StatusTone;
  /** Colour classes for the stub of the coupon's ticket. */
  stub: string;
}

export const couponStatusMeta: Readonly<Record<CouponStatus, CouponStatusMeta>> = {
  active: { label: 'Ativo', tone: 'success', stub: 'bg-primary text-on-primary' },
  scheduled: { label: 'Agendado', tone: 'info', stub: 'bg-info text-surface' },
  expired: { label: 'Expirado', tone: 'danger', stub: 'bg-ink-3 text-surface' },
  exhausted: { label: 'Esgotado', tone: 'warning', stub: 'bg-warning text-surface' },
  inactive: { label: 'Inativo', tone: 'neutral', stub: 'bg-surface-3 text-ink-2' },
};

/** Tells whether a coupon is switched on and its end date hasn't passed. Scheduled and used-up coupons count too. */
export function isCouponLive(
  { isActive, endsAt }: Pick<Coupon, 'isActive' | 'endsAt'>,
  now = new Date(),
): boolean {
  return isActive && (endsAt === null || new Date(endsAt) > now);
}
