import type { Db } from '../../database/database.ts';
import { notifications } from '../../notifications/notifications.ts';
import { Outbox } from '../../server/outbox.ts';
import { confirmPaidOrders } from '../changeOrder.ts';
import { orders } from '../orders.ts';

/** Largest number of notifications that a store's members get from this migration. */
const mostNotifications = 20;

/**
 * Confirms paid orders of the catalogue that older versions left open, because the store had recorded the payment
 * itself.
 */
export function migratePaidOrders(db: Db) {
  const startedAt = new Date().toISOString();
  // The live events in the outbox are never sent, since no page is connected yet.
  const hand = { db, outbox: new Outbox(), user: { name: 'Sistema' } };
  const open = orders.find(db, { status: 'open', isConditional: false });
  for (const { id } of open) confirmPaidOrders(hand, { id });

  // A store with hundreds of such orders would otherwise get hundreds of notifications of low stock at once.
  for (const companyId of new Set(open.map((order) => order.companyId))) {
    const sent = notifications
      .find(db, { companyId })
      .filter(({ createdAt }) => createdAt >= startedAt);
    if (sent.length > mostNotifications) for (const { id } of sent) notifications.remove(db, id);
  }
}
