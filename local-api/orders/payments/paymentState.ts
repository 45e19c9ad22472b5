import type { OrderListItem } from '@torvi/contracts';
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

/** The largest one that was money. */
export function mainPaymentOf({ payments }: StoredOrder): StoredPayment | undefined {
  return payments
    .filter(({ method }) => method !== 'store_credit')
    .sort((a, b) => b.amountCents - a.amountCents)[0];
}

export function sumOfPayments(payments: readonly { amountCents: number }[]): number {
  return payments.reduce((sum, { amountCents }) => sum + amountCents, 0);
}
