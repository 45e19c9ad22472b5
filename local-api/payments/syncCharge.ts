import { randomUUID } from 'node:crypto';
import { formatMoney, onlineMethodLabels } from '@torvi/contracts';
import { logSystemAction } from '../audit/logRequest.ts';
import type { Db } from '../database/database.ts';
import { paymentProblemNotification } from '../notifications/newNotifications.ts';
import { notify } from '../notifications/notify.ts';
import { changeOrder, type OrderActor } from '../orders/changeOrder.ts';
import { orders } from '../orders/orders.ts';
import { paymentStateOf } from '../orders/payments/paymentState.ts';
import type { StoredOrder, StoredPayment } from '../orders/StoredOrder.ts';
import type { Outbox } from '../server/outbox.ts';
import { bookChargeRefund } from './bookChargeRefund.ts';
import { charges, orderOfCharge, type StoredCharge } from './charges.ts';
import { provider } from './provider.ts';

interface PaymentContext {
  db: Db;
  outbox: Outbox;
}

/**
 * Id of a charge. The charge itself is read again before it is changed, because syncing another charge may have changed
 * it.
 */
type Named = Pick<StoredCharge, 'id'>;

/** Asks the provider for the state of a charge, and books a payment, refund or cancellation that is new. */
export function syncCharge(context: PaymentContext, { id }: Named): StoredCharge {
  const { db } = context;
  const lastSyncedAt = new Date().toISOString();
  const charge = charges.change(db, id, { lastSyncedAt });
  const answer = provider.ask(db, charge.providerChargeId);
  const { status, paidAt, takenBackAt, failureReason } = answer;
  // After a charge has ended, only a late payment or a refund can still change it.
  if (paidAt && charge.paidAt === null) bookPaid(context, charge, { ...answer, paidAt });
  if (takenBackAt && charge.refundedAt === null) bookTakenBack(context, charge);
  if (!paidAt && charge.status === 'pending' && status !== 'pending') {
    charges.change(db, id, { status, canceledAt: lastSyncedAt, failureReason });
    showPending(context, orderOfCharge(db, charge));
  }
  return charges.get(db, id) ?? charge;
}

type Paid = Pick<StoredCharge, 'feeCents' | 'netCents'> & { paidAt: string };

function bookPaid(
  context: PaymentContext,
  charge: StoredCharge,
  { paidAt, feeCents, netCents }: Paid,
) {
  const { db } = context;
  const { id, method, amountCents } = charge;
  const order = orderOfCharge(db, charge);
  const alert = alertFor(order, charge);
  // The charge must be saved before the order, because booking the payment reads the fee from the charge.
  charges.change(db, id, { status: 'paid', paidAt, paidWith: method, feeCents, netCents, alert });
  const change = {
    payments: [...order.payments, sitePayment(charge, paidAt)],
    paidOnline: true,
    pendingCharge: pendingChargeOf(context, order),
  };
  const message = `${onlineMethodLabels[method]}: ${formatMoney(amountCents)}`;
  changeOrder(paymentHand(context), order, change, { type: 'payment_added', message });
  const received = { orderId: order.id, number: order.number, method, amountCents };
  context.outbox.publish(order.companyId, 'payment.received', received);
  logSystemAction(db, 'payment.charge_paid', order, { amountCents });
  if (alert) {
    logSystemAction(db, 'payment.charge_alert', order, { amountCents });
    notify(context, order.companyId, paymentProblemNotification(order));
  }
  cancelExcessCharges(context, orderOfCharge(db, charge));
}

/** Books a refund that the provider made without the store, and notifies the team. */
function bookTakenBack(context: PaymentContext, charge: StoredCharge) {
  const { amountCents, providerLabel } = charge;
  const order = orderOfCharge(context.db, charge);
  const { refundedCents } = order;
  const already =
    refundedCents > 0
      ? ` A loja já tinha devolvido ${formatMoney(refundedCents)}: peça esse valor de volta a quem pagou.`
      : '';
  bookChargeRefund(paymentHand(context), charge, {
    amountCents,
    reason: `Devolvido pelo ${providerLabel}`,
    alert: {
      message: `O ${providerLabel} devolveu ${formatMoney(amountCents)} a quem pagou, por contestação ou por um reembolso feito lá. O pedido ficou sem este pagamento.${already}`,
    },
  });
  logSystemAction(context.db, 'payment.charge_refunded', order, { amountCents });
  notify(context, order.companyId, paymentProblemNotification(order));
}

/** Returns the author that the order's history shows for changes through online payments. */
const paymentHand = ({ db, outbox }: PaymentContext): OrderActor => ({
  db,
  outbox,
  user: { name: 'Pagamento online' },
});

/** Returns a warning if the order is canceled or the payment is more than was due. Null: neither is the case. */
export function alertFor(order: StoredOrder, { amountCents }: StoredCharge): StoredCharge['alert'] {
  const amount = formatMoney(amountCents);
  if (order.status === 'canceled') {
    const message = `O pagamento de ${amount} chegou depois do cancelamento. Reembolse o valor.`;
    return { message };
  }
  const isPaidTwice = amountCents > paymentStateOf(order).dueCents;
  return isPaidTwice
    ? {
        message: `O pagamento de ${amount} passa do total do pedido. Se foi pago duas vezes, reembolse um dos pagamentos.`,
      }
    : null;
}

/** Converts a paid charge into a payment of its order. */
export const sitePayment = (
  { id: reference, method, installments, amountCents }: StoredCharge,
  paidAt: string,
): StoredPayment => ({
  id: randomUUID(),
  method,
  methodId: null,
  label: `${onlineMethodLabels[method]} pelo site`,
  amountCents,
  receivedCents: null,
  changeCents: 0,
  installments,
  reference,
  paidAt,
  canceledAt: null,
});

/**
 * Cancels the given charges that are still pending. If a customer has paid meanwhile, books the payment instead.
 * Returns the number of canceled charges.
 */
export function cancelCharges(
  context: PaymentContext,
  open: readonly Named[],
  failureReason: string,
): number {
  const { db } = context;
  return open.filter(({ id }) => {
    const charge = charges.get(db, id);
    if (charge?.status !== 'pending') return false;
    if (!provider.cancel(db, charge.providerChargeId)) {
      syncCharge(context, charge);
      return false;
    }
    const canceledAt = new Date().toISOString();
    charges.change(db, id, { status: 'canceled', canceledAt, failureReason });
    showPending(context, orderOfCharge(db, charge));
    return true;
  }).length;
}

/** Returns the charges of an order that can still be paid, the oldest first. */
export const openChargesOf = ({ db }: Pick<PaymentContext, 'db'>, orderId: string) =>
  charges.find(db, { orderId, status: 'pending' }, { order: 'createdAt' });

/** Cancels pending charges for more than is still due, so that nobody pays too much. Returns the updated order. */
export function cancelExcessCharges(context: PaymentContext, order: StoredOrder): StoredOrder {
  const { dueCents } = paymentStateOf(order);
  const old = openChargesOf(context, order.id).filter(({ amountCents }) => amountCents > dueCents);
  if (old.length === 0) return order;
  cancelCharges(
    context,
    old,
    dueCents > 0 ? 'O valor a pagar mudou.' : 'Não há mais nada a pagar.',
  );
  return orders.get(context.db, order.id) ?? order;
}

const showPending = (context: PaymentContext, order: StoredOrder) =>
  changeOrder(paymentHand(context), order, { pendingCharge: pendingChargeOf(context, order) });

/** Returns the newest charge that the customer can still pay. Null: there is none. */
function pendingChargeOf(context: Pick<PaymentContext, 'db'>, { id }: StoredOrder) {
  const newest = openChargesOf(context, id).at(-1);
  return newest ? { method: newest.method, expiresAt: newest.expiresAt } : null;
}
