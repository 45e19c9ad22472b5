import { users } from '../accounts/users.ts';
import { addEntry } from '../audit/auditLog.ts';
import { nameOf } from '../audit/recordName.ts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { bookingAction, bookingFacts } from '../orders/selling/bookOrder.ts';

const remembered = 60;

export function fillLog(db: Db, orders: readonly StoredOrder[]) {
  const latest = orders.toSorted((a, b) => (a.createdAt < b.createdAt ? -1 : 1)).slice(-remembered);
  for (const order of latest) {
    const seller = users.get(db, order.sellerId);
    addEntry(db, {
      companyId: order.companyId,
      actorType: seller ? 'user' : 'public',
      actorId: seller?.id ?? null,
      actorName: seller?.name ?? order.customerName,
      actorEmail: seller?.email ?? null,
      action: bookingAction(order),
      occurredAt: order.createdAt,
      summary: nameOf(db, order),
      metadata: bookingFacts(order),
    });
  }
}
