/*
 * Records a cash refund with a single new entry, already paid, and then publishes that the cash
 * has changed. The order is only read.
 */
import { randomUUID } from 'node:crypto';
import { formatOrderNumber, todayInZone } from '@torvi/contracts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import type { Call } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import { accountOfBill } from './accounts.ts';
import { builtInCategory } from './categories.ts';
import { entries, plainEntry } from './entries.ts';

/** Books cash that a customer gets back from an order as a paid expense. */
export function bookCashRefund(call: Call, order: StoredOrder, amountCents: number) {
  const { db, storeId: companyId } = call;
  // The day must come from the store's time zone: at 22:00 in a zone three hours behind UTC, `now`
  // already has tomorrow's date.
  const today = todayInZone(currentStore(call).timezone);
  const now = new Date().toISOString();
  // The amount stays positive, as balances subtract expenses. The account found now is saved in
  // the entry. If there is none, the refund counts as unassigned money.
  entries.put(db, {
    ...plainEntry,
    id: randomUUID(),
    companyId,
    type: 'expense',
    description: `Devolução da venda ${formatOrderNumber(order.number)}`,
    amountCents,
    accountId: accountOfBill(db, { companyId, paymentMethod: 'cash' }),
    categoryId: builtInCategory(db, companyId, 'refunds').id,
    paymentMethod: 'cash',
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
  call.outbox.publish(companyId, 'cash.updated', {});
}
