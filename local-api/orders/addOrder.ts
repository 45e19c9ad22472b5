import type { Db } from '../database/database.ts';
import { orders, type StoredOrder } from './orders.ts';

/** Everything but its number, which it gets when it is booked. */
export type NewOrder = Omit<StoredOrder, 'number'>;

export function addOrder(db: Db, order: NewOrder): StoredOrder {
  const last = orders.lastOfStore(db, order.companyId);
  return orders.put(db, { ...order, number: (last?.number ?? 0) + 1 });
}
