import { formatMoney, type OutputOf, type orderCancelSchema } from '@torvi/contracts';
import { countCoupon } from '../../coupons/coupons.ts';
import type { Db } from '../../database/database.ts';
import { cancelCharges, openChargesOf } from '../../payments/cancelCharges.ts';
import { charges } from '../../payments/charges.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { changeOrder } from '../changeOrder.ts';
import { orders, type StoredOrder } from '../orders.ts';
import { reversePayments } from '../payments/payments.ts';
import { remainingPieces } from '../returns/returnedPieces.ts';
import { movePieces } from '../shelf.ts';

export function cancelOrder(
  call: Call,
  order: StoredOrder,
  wish: OutputOf<typeof orderCancelSchema>,
): StoredOrder {
  const { reason, restock, refundPayments } = wish;
  if (order.status === 'completed') call.demand('sales.cancel');
  if (order.status === 'canceled') throw refuse.conflict('Este pedido já foi cancelado.');
  const open = openChargesOf(call, order.id);
  if (open.length > 0) {
    cancelCharges(call, open, 'O pedido foi cancelado.');
    // A customer who was faster has paid it: that is booked now.
    return cancelOrder(call, orders.get(call.db, order.id) ?? order, wish);
  }

  const comesBack = order.hasTakenStock && restock;
  if (comesBack) {
    const { userId } = call.member;
    const occasion = { type: 'sale_cancel', orderId: order.id, userId } as const;
    movePieces(call, remainingPieces(order), occasion);
  }
  countCoupon(call.db, order, -1);
  if (refundPayments) askForRefunds(call.db, order);
  const change = {
    status: 'canceled',
    canceledAt: new Date().toISOString(),
    cancelReason: reason,
    hasTakenStock: order.hasTakenStock && !comesBack,
    payments: refundPayments ? reversePayments(call, order) : order.payments,
  } as const;
  return changeOrder(call, order, change, {
    type: 'canceled',
    toStatus: 'canceled',
    message: reason,
  });
}

/**
 * What was paid on the site only goes back when somebody refunds the charge. That returns all of it, so a customer
 * who had some of it back at the counter gets the rest there too.
 */
function askForRefunds(db: Db, { id: orderId, refundedCents }: StoredOrder) {
  for (const { id, amountCents } of charges.find(db, { orderId, status: 'paid' })) {
    const what =
      refundedCents > 0
        ? `A cliente já recebeu ${formatMoney(refundedCents)} de volta na loja: devolva o restante por lá também.`
        : `Reembolse ${formatMoney(amountCents)} à cliente.`;
    charges.change(db, id, { alert: { message: `O pedido foi cancelado. ${what}` } });
  }
}
