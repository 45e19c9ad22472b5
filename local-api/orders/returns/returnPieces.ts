import { type OutputOf, type orderReturnSchema, returnRefundCents } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { changeOrder } from '../changeOrder.ts';
import { itemsPreview } from '../orderList.ts';
import type { StoredOrder } from '../orders.ts';
import { paymentStateOf } from '../payments/paymentState.ts';
import { refundPieces } from '../payments/payments.ts';
import { movePieces } from '../shelf.ts';
import { takeBack } from './returnedPieces.ts';

/** Takes pieces of a sale back, and gives the customer what they paid for them. */
export function returnPieces(
  call: Call,
  order: StoredOrder,
  { items: returned, refund, restock, reason }: OutputOf<typeof orderReturnSchema>,
): StoredOrder {
  if (order.status !== 'completed') {
    throw refuse.unprocessable('Só uma venda concluída aceita troca ou devolução.');
  }
  const { items, pieces } = takeBack(order, returned);
  const { userId } = call.member;
  if (restock) movePieces(call, pieces, { type: 'return', orderId: order.id, userId });

  // Never more than the shop was paid: rounding adds up, and some sales are still due.
  const paidCents = paymentStateOf(order).paidCents - order.refundedCents;
  const amountCents = refund === 'none' ? 0 : Math.min(returnRefundCents(order, pieces), paidCents);
  refundPieces(call, order, { refund, amountCents, reason });
  const message = [itemsPreview({ items: pieces }), reason].filter(Boolean).join('. ');
  const change = { items, refundedCents: order.refundedCents + amountCents };
  return changeOrder(call, order, change, { type: 'items_returned', message });
}
