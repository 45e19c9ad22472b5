import { sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { entries } from '../finance/entries.ts';
import type { StoredOrder } from '../orders/orders.ts';
import { keptCentsOf, mainPaymentOf } from '../orders/payments/paymentState.ts';
import type { StoredCharge } from './charges.ts';

/** What the customer still has to get back of a charge: what the counter gave her for returned pieces is not given twice. */
export function refundableCents(
  db: Db,
  { id, status, amountCents }: StoredCharge,
  order: StoredOrder,
): number {
  if (status !== 'paid') return 0;
  const isReversed = order.payments.some(({ canceledAt }) => canceledAt !== null);
  if (order.status === 'canceled' && isReversed) {
    // The cancellation has set what she had back off against the largest payment.
    if (mainPaymentOf(order)?.reference !== id) return amountCents;
    const setOff = entries.find(db, { orderId: order.id, type: 'income' });
    return Math.max(0, amountCents - sumOf(setOff, (entry) => entry.amountCents));
  }
  return Math.min(amountCents, keptCentsOf(order));
}
