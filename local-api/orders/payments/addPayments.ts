import { formatMoney, isLent, paymentName } from '@torvi/contracts';
import { demandOpenDrawer } from '../../finance/cash/demandOpenDrawer.ts';
import { cancelExcessCharges } from '../../payments/syncCharge.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { changeOrder, setStatus } from '../changeOrder.ts';
import { isInProgress } from '../orderFacts.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { paymentStateOf, sumOfPayments } from './paymentState.ts';
import {
  bookOnCustomerAccount,
  demandCreditFor,
  newPayments,
  type SentPayment,
} from './payments.ts';

/** Books payments for an order. With `complete`, also completes the order if nothing is left to pay. */
export function addPayments(
  call: Call,
  order: StoredOrder,
  { payments: sent, complete }: { payments: readonly SentPayment[]; complete: boolean },
): StoredOrder {
  if (order.status === 'canceled') throw refuse.conflict('Este pedido foi cancelado.');
  if (isLent(order)) {
    throw refuse.unprocessable('A condicional é paga quando é fechada.');
  }
  const { dueCents } = paymentStateOf(order);
  const paidCents = sumOfPayments(sent);
  if (paidCents > dueCents) {
    throw refuse.unprocessable(`Maior que o valor em aberto (${formatMoney(dueCents)}).`);
  }
  demandCreditFor(call, order.customerId, sent);
  demandOpenDrawer(call, sent);

  const payments = newPayments(call, order.customerId, sent);
  bookOnCustomerAccount(call.db, order, payments, call.member.userId);
  for (const { method, amountCents } of payments) {
    if (method === 'store_credit') continue;
    call.outbox.publish(call.storeId, 'payment.received', {
      orderId: order.id,
      number: order.number,
      method,
      amountCents,
      // Payments taken at the counter don't play a sound.
      sound: false,
      takenBy: call.member.userId,
    });
  }
  const change = { payments: [...order.payments, ...payments] };
  const booked = changeOrder(call, order, change, {
    type: 'payment_added',
    message: payments.map(paymentName).join(', '),
  });
  const paid = cancelExcessCharges(call, booked);
  const isDone = complete && paidCents === dueCents && isInProgress(paid);
  return isDone ? setStatus(call, paid, { status: 'completed' }) : paid;
}
