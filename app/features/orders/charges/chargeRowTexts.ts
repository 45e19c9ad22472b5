import { type Charge, capitalize, formatRelativeTime } from '@torvi/contracts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';
import { chargeFeeLine } from '../shared/charges/chargeTexts.ts';
import { formatDuration } from '../shared/formatDuration.ts';

/**
 * Returns how soon a pending charge expires. For paid, expired and other charges, returns how long ago the charge was
 * created.
 */
export function chargeTime(
  { status, method, expiresAt, createdAt }: Charge,
  now: number,
  timezone: string,
): string {
  const left = status === 'pending' && expiresAt ? Date.parse(expiresAt) - now : 0;
  return left > 0
    ? `${method === 'boleto' ? 'Vence' : 'Expira'} em ${formatDuration(left)}`
    : capitalize(formatRelativeTime(createdAt, now, timezone));
}

/**
 * Returns the net amount of a paid charge, or its fee if the net amount is unknown. Empty: not paid, or both are
 * unknown.
 */
export function netLine(charge: Charge, money: MoneyFormatter): string {
  if (charge.status !== 'paid') return '';
  const feeCents = charge.netCents === null ? charge.feeCents : null;
  return chargeFeeLine({ ...charge, feeCents }, money);
}
