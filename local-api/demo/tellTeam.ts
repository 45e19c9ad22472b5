import { stockStatusOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { lowStockNotification, newOrderNotification } from '../notifications/newNotifications.ts';
import { notifications } from '../notifications/notifications.ts';
import { type NewNotification, notify } from '../notifications/notify.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { products } from '../products/products.ts';
import { stockedItem } from '../products/stockedItems.ts';
import { Outbox } from '../server/outbox.ts';
import { momentOf } from './moments.ts';

/**
 * Adds notifications for the team. Those about earlier orders are read; those about open orders and low stock are
 * unread.
 */
export function tellTeam(db: Db, companyId: string, orders: readonly StoredOrder[]) {
  const tell = (news: NewNotification, createdAt: string) =>
    notify({ db, outbox: new Outbox() }, companyId, { ...news, createdAt });

  const received = orders.filter(({ source }) => source === 'catalog');
  for (const order of received) {
    if (order.status !== 'open') tell(newOrderNotification(order), order.createdAt);
  }
  for (const { id, createdAt } of notifications.find(db, { companyId })) {
    notifications.change(db, id, { readAt: createdAt });
  }

  for (const product of products.find(db, { companyId })) {
    const isShort = product.minStock && ['low', 'out'].includes(stockStatusOf(product));
    if (isShort) tell(lowStockNotification(stockedItem(product, null)), momentOf(0, 0.6));
  }
  for (const order of received) {
    if (order.status === 'open') tell(newOrderNotification(order), order.createdAt);
  }
}
