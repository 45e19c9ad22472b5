import { formatMoney, joined, paymentsInForce } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { changeOrder, type OrderActor } from '../orders/changeOrder.ts';
import { paymentStateOf } from '../orders/payments/paymentState.ts';
import { returnedCentsOf } from '../orders/returns/soldPieces.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { charges, orderOfCharge, type StoredCharge } from './charges.ts';

interface Refund {
  amountCents: number;
  reason: string | null;
  /** Warning for the store about a refund that it didn't make itself. */
  alert?: StoredCharge['alert'];
}

/** Books the refund of a charge: in the charge, in its order and in the store's finances. */
export function bookChargeRefund(
  hand: OrderActor,
  charge: StoredCharge,
  { amountCents, reason, alert = null }: Refund,
) {
  const { db } = hand;
  const refundedAt = new Date().toISOString();
  const refunded = { status: 'refunded', refundedAt, refundedCents: amountCents } as const;
  charges.change(db, charge.id, { ...refunded, alert });
  const order = orderOfCharge(db, charge);
  const keptCents = charge.amountCents - amountCents;
  const payments = order.payments.map((payment) =>
    payment.reference === charge.id && payment.canceledAt === null
      ? { ...payment, canceledAt: refundedAt, keptCents }
      : payment,
  );
  const paidOnline = paymentsInForce({ payments }).some(
    ({ reference }) => charges.get(db, reference) !== undefined,
  );
  const message = joined('. ', [formatMoney(amountCents), reason]);
  const happening = { type: 'payment_refunded', message } as const;
  const change = {
    payments,
    paidOnline,
    // Reversed payments and their refunds don't count. So what the store had already refunded of this payment at the
    // counter is subtracted.
    refundedCents: order.refundedCents - keptCents,
    returnedCents: returnedCentsOf(order),
  };
  settleDoublePayment(db, changeOrder(hand, order, change, happening));
}

/** Removes the warnings about a double payment if, after a refund, the payments no longer exceed the order's total. */
function settleDoublePayment(db: Db, order: StoredOrder) {
  if (order.status === 'canceled' || paymentStateOf(order).paidCents > order.totalCents) return;
  for (const { id, alert } of charges.find(db, { orderId: order.id, status: 'paid' })) {
    if (alert) charges.change(db, id, { alert: null });
  }
}
