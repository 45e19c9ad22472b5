import { type Charge, capitalize, formatRelativeTime } from '@torvi/contracts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';
import { chargeFeeLine } from '../shared/charges/chargeTexts.ts';
import { formatDuration } from '../shared/formatDuration.ts';

/** How long the customer still has, or when she was asked. */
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

/** What is left of a payment, or else its fee. */
export function netLine(charge: Charge, money: MoneyFormatter): string {
  if (charge.status !== 'paid') return '';
  const feeCents = charge.netCents === null ? charge.feeCents : null;
  return chargeFeeLine({ ...charge, feeCents }, money);
}
