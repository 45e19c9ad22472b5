import {
  formatMoney,
  isReturnable,
  joined,
  type OutputOf,
  type orderReturnSchema,
  returnRefundCents,
} from '@torvi/contracts';
import { cancelExcessCharges } from '../../payments/syncCharge.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { changeOrder } from '../changeOrder.ts';
import { itemsPreview } from '../orderFacts.ts';
import { movePieces, writeOffReturnedPieces } from '../orderStock.ts';
import { paymentStateOf } from '../payments/paymentState.ts';
import { refundExcess } from '../payments/payments.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { demandMayCancel } from '../status/cancelOrder.ts';
import { priceSwap } from './priceSwap.ts';
import { takeBack } from './returnedPieces.ts';
import { returnedCentsOf, soldGoodsCentsOf, soldPieces } from './soldPieces.ts';
import { handOver } from './takenPieces.ts';

/** Takes back pieces of a sent or completed order, and refunds what the customer has overpaid. */
export function returnPieces(
  call: Call,
  order: StoredOrder,
  { items: returned, refund, taken, restock, reason }: OutputOf<typeof orderReturnSchema>,
): StoredOrder {
  if (!isReturnable(order)) {
    throw refuse.unprocessable(
      'Só dá para trocar ou devolver itens de um pedido enviado ou concluído.',
    );
  }
  demandMayCancel(call, order);
  const isSwap = refund === 'none';
  // In an exchange, older versions of the app send no `taken`: the customer then gets the same goods again.
  const { items, pieces } = takeBack(order, returned, { isSwap: isSwap && taken.length === 0 });
  const { userId } = call.member;
  const move = restock ? movePieces : writeOffReturnedPieces;
  move(call, pieces, { type: 'return', orderId: order.id, userId });
  const handedOver = isSwap ? handOver(call, order.id, taken) : [];

  // If the customer keeps no piece with a price, everything that is left of the goods' value is refunded. The sum of
  // the single refunds could differ from it by some cents, because each one is rounded.
  const leftCents = soldGoodsCentsOf(order);
  const isLast = returnRefundCents(order, soldPieces({ items })) === 0;
  const piecesCents = isLast ? leftCents : returnRefundCents(order, pieces);
  const worthCents = isSwap ? 0 : Math.min(piecesCents, leftCents);
  // The value of the pieces first pays what the customer still owes for the order.
  const amountCents = Math.max(0, worthCents - paymentStateOf(order).dueCents);
  const swap = priceSwap(call.db, pieces, handedOver);
  const message = joined('. ', [
    itemsPreview({ items: pieces }),
    handedOver.length > 0 && `Levou ${itemsPreview({ items: handedOver })}`,
    swap.differenceCents > 0 &&
      `Diferença de ${formatMoney(swap.differenceCents)} a receber em Vender`,
    reason,
  ]);
  const paymentFields = refundExcess(call, order, { refund, amountCents, reason });
  const change = {
    items: [...items, ...swap.items],
    ...paymentFields,
    returnedCents: returnedCentsOf(order) + worthCents,
  };
  const happening = { type: 'items_returned', message } as const;
  return cancelExcessCharges(call, changeOrder(call, order, change, happening));
}
