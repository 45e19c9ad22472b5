import type { SalesSettings } from '../company/settings.ts';
import { percentOf } from '../format/money.ts';
import type { Membership } from '../session/session.ts';

/** Returns the largest discount, in percent, that a member may give. Both app and server use this function. */
export function discountLimitPercent(
  { role, maxDiscountPercent }: Pick<Membership, 'role' | 'maxDiscountPercent'>,
  sales: Pick<SalesSettings, 'maxDiscountPercent'>,
): number {
  if (role === 'owner' || role === 'admin') return 100;
  return Math.min(maxDiscountPercent ?? 100, sales.maxDiscountPercent);
}

/**
 * Tells whether a discount is above the limit. The discount may exceed the limit by rounding: 20% of R$ 39,99 is
 * rounded up to R$ 8,00, which is slightly more than 20%.
 */
export function isDiscountOverLimit(
  fullCents: number,
  discountCents: number,
  limitPercent: number,
): boolean {
  const isAbove = discountCents * 100 > fullCents * limitPercent;
  return isAbove && discountCents > percentOf(fullCents, limitPercent);
}
