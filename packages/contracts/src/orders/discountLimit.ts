import type { SalesSettings } from '../company/settings.ts';
import { percentOf } from '../format/money.ts';
import type { Membership } from '../session/session.ts';

/** The largest discount, in percent, that a member may give. Counter and server share this rule. */
export function discountLimitPercent(
  { role, maxDiscountPercent }: Pick<Membership, 'role' | 'maxDiscountPercent'>,
  sales: Pick<SalesSettings, 'maxDiscountPercent'>,
): number {
  if (role === 'owner' || role === 'admin') return 100;
  return Math.min(maxDiscountPercent ?? 100, sales.maxDiscountPercent);
}

/**
 * 20% of R$ 39,99 rounds to R$ 8,00, which is a little more than 20%: what rounding added is never over
 * the limit.
 */
export function isDiscountOverLimit(
  fullCents: number,
  discountCents: number,
  limitPercent: number,
): boolean {
  const isAbove = discountCents * 100 > fullCents * limitPercent;
  return isAbove && discountCents > percentOf(fullCents, limitPercent);
}
