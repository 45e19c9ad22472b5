import {
  isLent,
  type OnlinePaymentMethod,
  type OrderListItem,
  type StatusTone,
} from '@torvi/contracts';
import { formatDuration } from './formatDuration.ts';

export interface PaymentChipState {
  short: string;
  detail?: string | undefined;
  /** `short` and `detail` in one. */
  label: string;
  tone: StatusTone;
  /** Paid, or to be paid, on the order's page. */
  online: boolean;
}

export type PaidOrder = Pick<
  OrderListItem,
  | 'status'
  | 'isConditional'
  | 'paymentStatus'
  | 'payOnline'
  | 'paidOnline'
  | 'owedOnAccountCents'
  | 'dueCents'
  | 'pendingCharge'
  | 'paymentExpiresAt'
>;

const awaited: Readonly<Record<OnlinePaymentMethod, string>> = {
  pix: 'Pix',
  credit_card: 'cartão',
  boleto: 'boleto',
};

/** How the payment of an order stands. Nothing where there is no payment to speak of. */
export function paymentChipState(order: PaidOrder, now = Date.now()): PaymentChipState | undefined {
  const { status, paymentStatus } = order;
  if (isLent(order)) return undefined;
  if (paymentStatus === 'refunded') {
    // The provider may have taken it back from an order that is still to be sent.
    const isOwed = status !== 'canceled' && status !== 'completed' && Boolean(order.dueCents);
    return isOwed ? chip('warning', 'Estornado', 'a receber') : chip('neutral', 'Estornado');
  }
  if (status === 'canceled') return undefined;
  if (paymentStatus === 'paid') {
    if (order.paidOnline) return onlineChip('success', 'Pago online');
    return order.owedOnAccountCents ? chip('info', 'Pago no fiado') : chip('success', 'Pago');
  }
  if (order.payOnline) return awaitedChip(order, now);
  return paymentStatus === 'partial'
    ? chip('info', 'Pago parcialmente')
    : chip('warning', 'A receber');
}

/** The charge counts while its money may still come; after it, the deadline of the order does. */
function awaitedChip(
  { pendingCharge, paymentExpiresAt }: Pick<PaidOrder, 'pendingCharge' | 'paymentExpiresAt'>,
  now: number,
): PaymentChipState {
  const timeLeft = (deadline: string | null) =>
    deadline === null ? undefined : Date.parse(deadline) - now;
  const withTime = (text: string, left: number | undefined) =>
    left === undefined ? undefined : `${text} em ${formatDuration(left)}`;

  const chargeLeft = timeLeft(pendingCharge?.expiresAt ?? null);
  if (pendingCharge && (chargeLeft ?? 1) > 0) {
    const ends = pendingCharge.method === 'boleto' ? 'vence' : 'expira';
    const method = awaited[pendingCharge.method];
    return onlineChip('warning', `Aguardando ${method}`, withTime(ends, chargeLeft));
  }
  if (pendingCharge?.method === 'boleto') {
    return onlineChip('warning', 'Aguardando boleto', 'já venceu');
  }
  const orderLeft = timeLeft(paymentExpiresAt);
  return (orderLeft ?? 1) > 0
    ? onlineChip('warning', 'Aguardando pagamento', withTime('prazo', orderLeft))
    : onlineChip('danger', 'Prazo de pagamento vencido');
}

function chip(tone: StatusTone, short: string, detail?: string): PaymentChipState {
  return { short, detail, label: detail ? `${short} · ${detail}` : short, tone, online: false };
}

function onlineChip(...state: Parameters<typeof chip>): PaymentChipState {
  return { ...chip(...state), online: true };
}
