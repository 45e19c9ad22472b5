import type { OrderListItem } from '@torvi/contracts';
import type { StoredOrder } from './orders.ts';

type PaymentState = Pick<OrderListItem, 'paidCents' | 'paymentStatus' | 'paymentMethods'>;

/** How far an order is paid. Reversed payments no longer count. */
export function paymentStateOf({ status, totalCents, payments }: StoredOrder): PaymentState {
  const inForce = payments.filter(({ canceledAt }) => canceledAt === null);
  const paidCents = inForce.reduce((sum, { amountCents }) => sum + amountCents, 0);
  const paymentMethods = [...new Set(inForce.map(({ method }) => method))];
  const isRefunded = status === 'canceled' && payments.length > 0 && inForce.length === 0;
  if (isRefunded) return { paidCents, paymentMethods, paymentStatus: 'refunded' };
  if (paidCents >= totalCents) return { paidCents, paymentMethods, paymentStatus: 'paid' };
  return { paidCents, paymentMethods, paymentStatus: paidCents > 0 ? 'partial' : 'unpaid' };
}
