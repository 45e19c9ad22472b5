import { randomUUID } from 'node:crypto';
import { formatOrderNumber, laterDay, noonInZone, todayInZone } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredOrder, StoredPayment } from '../orders/orders.ts';
import type { Call } from '../server/call.ts';
import { stores } from '../stores/stores.ts';
import { accountOfBill } from './accounts.ts';
import { builtInCategory } from './categories.ts';
import { entries, plainEntry, type StoredEntry } from './entries.ts';
import { routeReader } from './moneyRoutes.ts';
import { receipts, saleReceiptId } from './receipts.ts';

type OrderMoney = Pick<
  StoredEntry,
  'type' | 'description' | 'amountCents' | 'accountId' | 'categoryId' | 'paymentMethod' | 'route'
>;

function bookOrderMoney(
  db: Db,
  order: StoredOrder,
  money: OrderMoney,
  { paidOn, paidAt } = {
    paidOn: todayInZone(stores.get(db, order.companyId)?.timezone),
    paidAt: new Date().toISOString(),
  },
) {
  entries.put(db, {
    ...plainEntry,
    ...money,
    id: randomUUID(),
    companyId: order.companyId,
    status: 'paid',
    dueDate: paidOn,
    paidAt,
    paidOn,
    customerId: order.customerId,
    counterparty: order.customerName,
    origin: 'order',
    orderId: order.id,
    createdAt: new Date().toISOString(),
  });
}

/** Cash that a customer gets back for returned pieces leaves the drawer, and the books say why. */
export function bookRefund(call: Call, order: StoredOrder, amountCents: number) {
  const { db, storeId: companyId } = call;
  bookOrderMoney(db, order, {
    type: 'expense',
    description: `Devolução da venda ${formatOrderNumber(order.number)}`,
    amountCents,
    accountId: accountOfBill(db, { companyId, paymentMethod: 'cash' }),
    categoryId: builtInCategory(db, companyId, 'refunds').id,
    paymentMethod: 'cash',
  });
  call.outbox.publish(companyId, 'cash.updated', {});
}

interface Reversal {
  canceledAt: string;
  /** What the customer has had back of it before. */
  keptCents: number;
}

/**
 * The payment as it is once it went back. It leaves the books whole, so that what stays with the shop comes in anew:
 * the way in which it was paid, on the day on which that money moves.
 */
export function reversePayment(
  db: Db,
  order: StoredOrder,
  payment: StoredPayment,
  { canceledAt, keptCents }: Reversal,
): StoredPayment {
  const receipt = receipts.get(db, saleReceiptId(order, order.payments.indexOf(payment)));
  if (keptCents > 0 && receipt) {
    const timezone = stores.get(db, order.companyId)?.timezone;
    const today = todayInZone(timezone);
    const paidOn = laterDay(today, receipt.landsOn);
    const moment = {
      paidOn,
      paidAt: paidOn === today ? canceledAt : noonInZone(paidOn, timezone),
    };
    const money = {
      type: 'income',
      description: `Estorno: Devolução da venda ${formatOrderNumber(order.number)}`,
      amountCents: keptCents,
      accountId: routeReader(db, order.companyId)({ ...receipt, landsOn: paidOn, keptIn: null }),
      categoryId: builtInCategory(db, order.companyId, 'refundsReversed').id,
      paymentMethod: payment.method,
      route: receipt.route,
    } as const;
    bookOrderMoney(db, order, money, moment);
  }
  return { ...payment, canceledAt, keptCents };
}
