import { randomUUID } from 'node:crypto';
import { formatOrderNumber, laterDay, noonInZone, todayInZone } from '@torvi/contracts';
import type { StoredOrder, StoredPayment } from '../orders/orders.ts';
import type { Call } from '../server/call.ts';
import { openStore } from '../stores/openStore.ts';
import { accountOfBill } from './accounts.ts';
import { builtInCategory } from './categories.ts';
import { entries, plainEntry, type StoredEntry } from './entries.ts';
import { routeReader } from './moneyRoutes.ts';
import { receipts, saleReceiptId } from './receipts.ts';

type OrderMoney = Pick<
  StoredEntry,
  'type' | 'description' | 'amountCents' | 'accountId' | 'categoryId' | 'paymentMethod'
>;

function bookOrderMoney(
  call: Call,
  order: StoredOrder,
  money: OrderMoney,
  { paidOn, paidAt } = {
    paidOn: todayInZone(openStore(call).timezone),
    paidAt: new Date().toISOString(),
  },
) {
  entries.put(call.db, {
    ...plainEntry,
    ...money,
    id: randomUUID(),
    companyId: call.storeId,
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
  call: Call,
  order: StoredOrder,
  payment: StoredPayment,
  { canceledAt, keptCents }: Reversal,
): StoredPayment {
  const receipt = receipts.get(call.db, saleReceiptId(order, order.payments.indexOf(payment)));
  if (keptCents > 0 && receipt) {
    const { db, storeId: companyId } = call;
    const { timezone } = openStore(call);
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
      accountId: routeReader(db, companyId)({ ...receipt, landsOn: paidOn, keptIn: null }),
      categoryId: builtInCategory(db, companyId, 'refundsReversed').id,
      paymentMethod: payment.method,
    } as const;
    bookOrderMoney(call, order, money, moment);
  }
  return { ...payment, canceledAt, keptCents };
}
