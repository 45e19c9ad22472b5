/*
 * Walks through open orders for online payment that are past their deadline and takes each back in
 * a fixed sequence: charges, then stock, then the order itself. The charges go first because
 * withdrawing one can bring a payment to light, so the order is read again afterwards and left
 * open if anything has been paid.
 */
import { outlastsDeadline } from '@torvi/contracts';
import { logSystemAction } from '../../audit/logRequest.ts';
import type { Db } from '../../database/database.ts';
import { charges } from '../../payments/charges.ts';
import { cancelCharges, openChargesOf } from '../../payments/syncCharge.ts';
import type { Outbox } from '../../server/outbox.ts';
import { changeOrder, type OrderActor } from '../changeOrder.ts';
import { movePieces } from '../orderStock.ts';
import { orders } from '../orders.ts';
import { paymentStateOf } from '../payments/paymentState.ts';
import { remainingPieces } from '../returns/returnedPieces.ts';

const cancelReason = 'O prazo para pagar pelo site acabou.';

/** Cancels open orders that weren't paid online before their deadline. Orders that the store has confirmed stay. */
export function expireUnpaid(db: Db, outbox: Outbox, now = new Date().toISOString()) {
  const hand: OrderActor = { db, outbox, user: { name: 'Sistema' } };
  const late = { status: 'open', payOnline: true, paymentExpiresAt: { before: now } } as const;
  for (const found of orders.find(db, late)) {
    const asked = charges.find(db, { orderId: found.id });
    // One charge that still outlasts the deadline is enough to leave the order, its stock and its
    // other charges untouched in this run.
    if (asked.some((charge) => outlastsDeadline(charge, Date.parse(now)))) continue;
    cancelCharges(hand, openChargesOf(hand, found.id), cancelReason);
    const order = orders.get(db, found.id) ?? found;
    // The customer may have paid at the last moment: then `cancelCharges` has booked the payment.
    if (paymentStateOf(order).paidCents > 0) continue;
    // Pieces go back only if the order took some, and the change below clears the flag to match.
    if (order.hasTakenStock) {
      const occasion = { type: 'sale_cancel', orderId: order.id, userId: null } as const;
      movePieces(hand, remainingPieces(order), occasion);
    }
    changeOrder(
      hand,
      order,
      {
        status: 'canceled',
        canceledAt: now,
        cancelReason,
        hasTakenStock: false,
        pendingCharge: null,
      },
      { type: 'canceled', toStatus: 'canceled', message: cancelReason },
    );
    logSystemAction(db, 'payment.order_expired', order);
  }
}
