import {
  type Charge,
  formatTime,
  joined,
  onlineMethodLabels,
  paymentMethodLabels,
} from '@torvi/contracts';
import type { MoneyFormatter } from '#core/money/useMoney.ts';
import { shortDateTime } from '../dayLabels.ts';
import { formatDuration } from '../formatDuration.ts';

/** Returns the payment method and provider of a charge: "Cartão de crédito em 3x · Mercado Pago". */
export function chargeLabel({ paidWith, method, installments, providerLabel }: Charge): string {
  const name = paidWith ? paymentMethodLabels[paidWith] : onlineMethodLabels[method];
  return `${name}${installments > 1 ? ` em ${installments}x` : ''} · ${providerLabel}`;
}

/** Returns the amount to show for a charge. For refunded charges, this is the refund, which may be only a part. */
export const displayedChargeCents = ({
  status,
  amountCents,
  refundedCents = amountCents,
}: Charge) => (status === 'refunded' ? refundedCents : amountCents);

/** Formats fee and net amount: "taxa R$ 1,20 · líquido R$ 98,80". Empty: the provider hasn't sent them yet. */
export function chargeFeeLine({ feeCents, netCents }: Charge, money: MoneyFormatter): string {
  return joined(' · ', [
    feeCents === null ? '' : `taxa ${money(feeCents)}`,
    netCents === null ? '' : `líquido ${money(netCents)}`,
  ]);
}

/** Returns the status of a charge with its date, or with the reason why it failed. */
export function chargeStatusLine(
  charge: Charge,
  timezone: string,
  now: number,
  money: MoneyFormatter,
): string {
  const when = (instant: string | null) => shortDateTime(instant, timezone, now);
  switch (charge.status) {
    case 'paid': {
      const fee = chargeFeeLine(charge, money);
      return `Paga em ${when(charge.paidAt)}${fee && ` · ${fee}`}`;
    }
    case 'pending':
      return pendingLine(charge, timezone, now) ?? `Gerada em ${when(charge.createdAt)}`;
    case 'refunded':
      return `Estornada em ${when(charge.refundedAt)}`;
    case 'expired':
      return `Expirou em ${when(charge.canceledAt ?? charge.expiresAt)}`;
    case 'canceled':
      return charge.failureReason
        ? `Cancelada: ${charge.failureReason}`
        : `Cancelada em ${when(charge.canceledAt)}`;
    case 'failed':
      return charge.failureReason ?? 'Pagamento recusado pelo provedor.';
  }
}

function pendingLine({ method, expiresAt }: Charge, timezone: string, now: number) {
  if (!expiresAt) return undefined;
  const isBoleto = method === 'boleto';
  const time = formatTime(expiresAt, timezone);
  const left = Date.parse(expiresAt) - now;
  if (left > 0) return `${isBoleto ? 'Vence' : 'Expira'} em ${formatDuration(left)}, às ${time}`;
  // A boleto stays pending for days after its due date, because banks report payments late.
  return isBoleto ? `Venceu em ${shortDateTime(expiresAt, timezone, now)}` : `Expirou às ${time}`;
}
