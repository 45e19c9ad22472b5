import { randomUUID } from 'node:crypto';
import { formatMoney, onlineMethodLabels } from '@torvi/contracts';
import { logByItself } from '../audit/logRequest.ts';
import type { Db } from '../database/database.ts';
import { changeOrder, type Hand } from '../orders/changeOrder.ts';
import { orders, type StoredOrder, type StoredPayment } from '../orders/orders.ts';
import { paymentStateOf } from '../orders/payments/paymentState.ts';
import { takeFromStock } from '../orders/shelf.ts';
import type { Outbox } from '../server/outbox.ts';
import { charges, orderOfCharge, type StoredCharge } from './charges.ts';
import { provider } from './provider.ts';

interface PaymentHouse {
  db: Db;
  outbox: Outbox;
}

/** Asks the provider how a charge stands, and books what the shop did not know yet. */
export function followCharge(house: PaymentHouse, charge: StoredCharge): StoredCharge {
  const { db } = house;
  const answer = provider.ask(db, charge.providerChargeId);
  const { status, paidAt, feeCents, netCents, failureReason } = answer;
  const lastSyncedAt = new Date().toISOString();
  // What is over stays as it was booked. Only money may still come late.
  const isNews = charge.paidAt === null && (charge.status === 'pending' || status === 'paid');
  if (!isNews || status === 'pending') {
    return charges.change(db, charge.id, { lastSyncedAt });
  }

  const hand = paymentHand(house);
  const order = orderOfCharge(db, charge);
  if (status !== 'paid') {
    const canceledAt = lastSyncedAt;
    const over = charges.change(db, charge.id, { status, lastSyncedAt, canceledAt, failureReason });
    showPending(house, order);
    return over;
  }

  // The books look up its fee there.
  const paid = charges.change(db, charge.id, {
    status,
    lastSyncedAt,
    paidAt,
    paidWith: charge.method,
    feeCents,
    netCents,
    alert: alertFor(order, charge),
  });
  bookOnlinePayment(hand, order, charge, paidAt ?? lastSyncedAt);
  const { amountCents } = charge;
  logByItself(db, 'payment.charge_paid', order, { amountCents });
  if (paid.alert) logByItself(db, 'payment.charge_alert', order, { amountCents });
  endPaidCharges(house, orderOfCharge(db, charge));
  return paid;
}

/** By whom the order's history says that it was done. */
const paymentHand = ({ db, outbox }: PaymentHouse): Hand => ({
  db,
  outbox,
  user: { name: 'Pagamento online' },
});

/** Money that the shop should not keep without a look. */
export function alertFor(order: StoredOrder, { amountCents }: StoredCharge): StoredCharge['alert'] {
  const amount = formatMoney(amountCents);
  if (order.status === 'canceled') {
    const message = `O pagamento de ${amount} chegou depois do cancelamento. Reembolse a cliente.`;
    return { message };
  }
  const isPaidTwice = amountCents > paymentStateOf(order).dueCents;
  return isPaidTwice
    ? {
        message: `O pagamento de ${amount} passa do total do pedido. Se a cliente pagou duas vezes, reembolse um dos pagamentos.`,
      }
    : null;
}

/** A paid charge as its order keeps it. */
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

/** Money that came in by itself confirms an order that only waited for it. */
function bookOnlinePayment(hand: Hand, order: StoredOrder, charge: StoredCharge, paidAt: string) {
  const { method, amountCents } = charge;
  const label = onlineMethodLabels[method];
  const payment = sitePayment(charge, paidAt);
  const paid = changeOrder(
    hand,
    order,
    {
      payments: [...order.payments, payment],
      paidOnline: true,
      pendingCharge: pendingChargeOf(hand, order),
    },
    { type: 'payment_added', message: `${label}: ${formatMoney(amountCents)}` },
  );
  const received = { orderId: order.id, number: order.number, method, amountCents };
  hand.outbox.publish(order.companyId, 'payment.received', received);
  if (paid.status !== 'open') return;

  if (!paid.hasTakenStock) takeFromStock(hand, paid);
  const change = { status: 'confirmed', hasTakenStock: true } as const;
  changeOrder(hand, paid, change, { type: 'status_changed', toStatus: 'confirmed' });
}

/** Takes back what customers were asked to pay. What they have paid meanwhile is booked. Counts what is gone. */
export function cancelCharges(
  house: PaymentHouse,
  open: readonly StoredCharge[],
  failureReason: string,
): number {
  return open.filter((charge) => {
    if (!provider.cancel(house.db, charge.providerChargeId)) {
      followCharge(house, charge);
      return false;
    }
    const canceledAt = new Date().toISOString();
    charges.change(house.db, charge.id, { status: 'canceled', canceledAt, failureReason });
    showPending(house, orderOfCharge(house.db, charge));
    return true;
  }).length;
}

/** The charges of an order that can still be paid. */
export const openChargesOf = ({ db }: Pick<PaymentHouse, 'db'>, orderId: string) =>
  charges.find(db, { orderId, status: 'pending' }, { order: 'createdAt' });

/** Once nothing is due, nobody should pay again by an older code. */
export function endPaidCharges(house: PaymentHouse, order: StoredOrder): StoredOrder {
  if (paymentStateOf(order).dueCents > 0) return order;
  const open = openChargesOf(house, order.id);
  if (open.length === 0) return order;
  cancelCharges(house, open, 'Não há mais nada a pagar.');
  return orders.get(house.db, order.id) ?? order;
}

const showPending = (house: PaymentHouse, order: StoredOrder) =>
  changeOrder(paymentHand(house), order, { pendingCharge: pendingChargeOf(house, order) });

/** The newest charge that the customer may still pay. */
function pendingChargeOf(house: Pick<PaymentHouse, 'db'>, { id }: StoredOrder) {
  const newest = openChargesOf(house, id).at(-1);
  return newest ? { method: newest.method, expiresAt: newest.expiresAt } : null;
}
