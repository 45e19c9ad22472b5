import { randomUUID } from 'node:crypto';
import {
  formatOrderNumber,
  laterDay,
  noonInZone,
  signedCentsOf,
  sumOf,
  todayInZone,
} from '@torvi/contracts';
import type { StoredOrder, StoredPayment } from '../orders/orders.ts';
import { paymentsInForce, sumOfPayments } from '../orders/payments/paymentState.ts';
import type { Call } from '../server/call.ts';
import { openStore } from '../stores/openStore.ts';
import { accountOfBill } from './accounts.ts';
import { builtInCategory } from './categories.ts';
import { entries, plainEntry, type StoredEntry } from './entries.ts';
import { routeReader } from './moneyRoutes.ts';
import { receipts, type StoredReceipt, saleReceiptId } from './receipts.ts';

type OrderMoney = Pick<
  StoredEntry,
  'type' | 'description' | 'amountCents' | 'accountId' | 'categoryId' | 'paymentMethod'
>;

function bookOrderMoney(call: Call, order: StoredOrder, money: OrderMoney) {
  const today = todayInZone(openStore(call).timezone);
  const now = new Date().toISOString();
  entries.put(call.db, {
    ...plainEntry,
    ...money,
    id: randomUUID(),
    companyId: call.storeId,
    status: 'paid',
    dueDate: today,
    paidAt: now,
    paidOn: today,
    customerId: order.customerId,
    counterparty: order.customerName,
    origin: 'order',
    orderId: order.id,
    createdAt: now,
  });
}

/** Cash that a customer gets back for returned pieces leaves the drawer, and the books say why. */
export function bookRefund(call: Call, order: StoredOrder, amountCents: number) {
  const { db, storeId: companyId } = call;
  bookOrderMoney(call, order, {
    type: 'expense',
    description: `Devolução da venda ${formatOrderNumber(order.number)}`,
    amountCents,
    accountId: accountOfBill(db, { companyId, paymentMethod: 'cash' }),
    categoryId: builtInCategory(db, companyId, 'refunds').id,
    paymentMethod: 'cash',
  });
  call.outbox.publish(companyId, 'cash.updated', {});
}

/** What stays with the shop of a payment that leaves the books whole, since the customer has had it back before. */
export function bookKept(
  call: Call,
  order: StoredOrder,
  payment: StoredPayment,
  amountCents: number,
) {
  if (amountCents === 0) return;
  const { db, storeId: companyId } = call;
  const receipt = receipts.get(db, saleReceiptId(order, order.payments.indexOf(payment)));
  bookOrderMoney(call, order, {
    type: 'income',
    description: `Estorno: Devolução da venda ${formatOrderNumber(order.number)}`,
    amountCents,
    accountId: receipt ? landingOf(call, receipt) : null,
    categoryId: builtInCategory(db, companyId, 'refundsReversed').id,
    paymentMethod: payment.method,
  });
}

const landingOf = (
  call: Call,
  { companyId, route }: StoredReceipt,
  day = todayInZone(openStore(call).timezone),
) => routeReader(call.db, companyId)(route, day);

/**
 * A canceled sale gives back all that was paid: what the customer had back before is not given twice. So less goes
 * back the way in which most of it came, on the day on which that money moves. Answers with the cash that she had
 * for goods on her account: there is no payment to keep it from.
 */
export function reverseRefunds(call: Call, order: StoredOrder, canceledAt: string): number {
  const { id: orderId } = order;
  const { timezone } = openStore(call);
  const today = todayInZone(timezone);
  const [paid] = receipts
    .find(call.db, { orderId, kind: 'sale' })
    .sort((a, b) => b.amountCents - a.amountCents);
  const paidOn = paid ? laterDay(today, paid.landsOn) : today;
  const way = paid && {
    paymentMethod: paid.method,
    accountId: landingOf(call, paid, paidOn),
  };
  const booked = entries.find(call.db, { orderId });
  const money = paymentsInForce(order).filter(({ method }) => method !== 'store_credit');
  const beyondCents = Math.max(0, -sumOf(booked, signedCentsOf) - sumOfPayments(money));
  let left = beyondCents;
  for (const refund of booked) {
    const isRefund = refund.type === 'expense';
    const stays = isRefund ? Math.min(left, refund.amountCents) : 0;
    left -= stays;
    if (stays === refund.amountCents) continue;
    const category = isRefund ? 'refundsReversed' : 'refunds';
    entries.put(call.db, {
      ...refund,
      ...way,
      id: randomUUID(),
      type: isRefund ? 'income' : 'expense',
      description: `Estorno: ${refund.description}`,
      amountCents: refund.amountCents - stays,
      dueDate: paidOn,
      paidAt: paidOn === today ? canceledAt : noonInZone(paidOn, timezone),
      paidOn,
      categoryId: builtInCategory(call.db, call.storeId, category).id,
      reconciled: false,
      createdAt: canceledAt,
    });
  }
  return beyondCents;
}
