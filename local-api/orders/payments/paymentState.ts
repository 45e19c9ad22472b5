import type { OrderListItem, PaymentMethodType } from '@torvi/contracts';
import type { StoredOrder, StoredPayment } from '../orders.ts';

type PaymentState = Pick<OrderListItem, 'paidCents' | 'paymentStatus' | 'paymentMethods'>;

/** How far an order is paid. */
export function paymentStateOf(order: StoredOrder): PaymentState {
  const { totalCents, payments } = order;
  const inForce = paymentsInForce(order);
  const paidCents = sumOfPayments(inForce);
  const paymentMethods = [...new Set(inForce.map(({ method }) => method))];
  const isRefunded = payments.length > 0 && inForce.length === 0;
  if (isRefunded) return { paidCents, paymentMethods, paymentStatus: 'refunded' };
  if (paidCents >= totalCents) return { paidCents, paymentMethods, paymentStatus: 'paid' };
  return { paidCents, paymentMethods, paymentStatus: paidCents > 0 ? 'partial' : 'unpaid' };
}

/** Reversed payments no longer count. */
export function paymentsInForce({ payments }: Pick<StoredOrder, 'payments'>): StoredPayment[] {
  return payments.filter(({ canceledAt }) => canceledAt === null);
}

/** Notes on payments what was given back of them: first of those made the way in which it went back. */
export function withRefund(
  payments: readonly StoredPayment[],
  way: PaymentMethodType,
  refundCents: number,
): StoredPayment[] {
  let left = refundCents;
  const takeFrom = (isMeant: (payment: StoredPayment) => boolean) => (payment: StoredPayment) => {
    if (payment.canceledAt !== null || !isMeant(payment)) return payment;
    const { amountCents, refundedCents = 0 } = payment;
    const cents = Math.min(left, amountCents - refundedCents);
    left -= cents;
    return { ...payment, refundedCents: refundedCents + cents };
  };
  return payments.map(takeFrom(({ method }) => method === way)).map(takeFrom(() => true));
}

/** The largest one that was money. */
export function mainPaymentOf({ payments }: StoredOrder): StoredPayment | undefined {
  return payments
    .filter(({ method }) => method !== 'store_credit')
    .sort((a, b) => b.amountCents - a.amountCents)[0];
}

export function sumOfPayments(payments: readonly { amountCents: number }[]): number {
  return payments.reduce((sum, { amountCents }) => sum + amountCents, 0);
}
