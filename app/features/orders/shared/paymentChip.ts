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
  /** `short` and `detail` in one text. */
  label: string;
  tone: StatusTone;
  /** True: the customer has paid online or is expected to. */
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

/**
 * Returns the payment status of an order for badges and lists. Undefined: there is none to show, as for open
 * conditionals.
 */
export function paymentChipState(order: PaidOrder, now = Date.now()): PaymentChipState | undefined {
  const { status, paymentStatus } = order;
  if (isLent(order)) return undefined;
  if (paymentStatus === 'refunded') {
    // If the payment was returned before the order is completed, the customer still has to pay.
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

/**
 * Returns the status of an expected online payment, with the time until the pending charge expires. Without a valid
 * charge, shows the time until the order's payment deadline.
 */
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
