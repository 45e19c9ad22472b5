import { randomUUID } from 'node:crypto';
import { formatOrderNumber, todayInZone } from '@torvi/contracts';
import type { StoredOrder } from '../orders/orders.ts';
import type { Call } from '../server/call.ts';
import { openStore } from '../stores/openStore.ts';
import { accountOfBill } from './accounts.ts';
import { builtInCategory } from './categories.ts';
import { entries, plainEntry } from './entries.ts';
import { routeReader } from './moneyRoutes.ts';
import { receipts } from './receipts.ts';

/** Cash that a customer gets back for returned pieces leaves the drawer, and the books say why. */
export function bookRefund(call: Call, order: StoredOrder, amountCents: number) {
  const { db, storeId: companyId } = call;
  const today = todayInZone(openStore(call).timezone);
  const now = new Date().toISOString();
  entries.put(db, {
    ...plainEntry,
    id: randomUUID(),
    companyId,
    type: 'expense',
    description: `Devolução da venda ${formatOrderNumber(order.number)}`,
    amountCents,
    status: 'paid',
    dueDate: today,
    paidAt: now,
    paidOn: today,
    accountId: accountOfBill(db, { companyId, paymentMethod: 'cash' }),
    categoryId: builtInCategory(db, companyId, 'refunds').id,
    paymentMethod: 'cash',
    customerId: order.customerId,
    counterparty: order.customerName,
    origin: 'order',
    orderId: order.id,
    createdAt: now,
  });
  call.outbox.publish(companyId, 'cash.updated', {});
}

/**
 * A canceled sale gives back all that was paid: what the customer had back before is not given twice. So less goes
 * back the way in which most of it came.
 */
export function reverseRefunds(
  call: Call,
  { id: orderId, companyId }: StoredOrder,
  canceledAt: string,
) {
  const paidOn = todayInZone(openStore(call).timezone);
  const [paid] = receipts
    .find(call.db, { orderId, kind: 'sale' })
    .sort((a, b) => b.amountCents - a.amountCents);
  const way = paid && {
    paymentMethod: paid.method,
    accountId: routeReader(call.db, companyId)(paid.route, paidOn),
  };
  for (const refund of entries.find(call.db, { orderId })) {
    const isRefund = refund.type === 'expense';
    const category = isRefund ? 'refundsReversed' : 'refunds';
    entries.put(call.db, {
      ...refund,
      ...way,
      id: randomUUID(),
      type: isRefund ? 'income' : 'expense',
      description: `Estorno: ${refund.description}`,
      dueDate: paidOn,
      paidAt: canceledAt,
      paidOn,
      categoryId: builtInCategory(call.db, companyId, category).id,
      reconciled: false,
      createdAt: canceledAt,
    });
  }
}
