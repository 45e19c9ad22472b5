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
  /** What the shop should know of a refund that it did not make. */
  alert?: StoredCharge['alert'];
}

/** What a customer has back of a charge leaves its order and the books. */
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
    // What the counter gave back of this payment is no part of those that stay in force.
    refundedCents: order.refundedCents - keptCents,
    returnedCents: returnedCentsOf(order),
  };
  settleDoublePayment(db, changeOrder(hand, order, change, happening));
}

/** Whichever of two payments went back, the other is no longer one too many. */
function settleDoublePayment(db: Db, order: StoredOrder) {
  if (order.status === 'canceled' || paymentStateOf(order).paidCents > order.totalCents) return;
  for (const { id, alert } of charges.find(db, { orderId: order.id, status: 'paid' })) {
    if (alert) charges.change(db, id, { alert: null });
  }
}
