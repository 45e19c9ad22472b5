import type { Db } from '../database/database.ts';
import { products } from '../products/products.ts';
import { moveStock } from '../products/stock.ts';
import { orders, type StoredOrder } from './orders.ts';

/** Everything but its number, which it gets when it is booked. */
export type NewOrder = Omit<StoredOrder, 'number'>;

export function addOrder(db: Db, order: NewOrder): StoredOrder {
  const last = orders.lastOfStore(db, order.companyId);
  return orders.put(db, { ...order, number: (last?.number ?? 0) + 1 });
}

/** The pieces of an order leave the shelf. */
export function takeFromStock(db: Db, order: StoredOrder) {
  const { id: orderId, sellerId: userId, createdAt } = order;
  for (const { productId, variantId, quantity } of order.items) {
    if (!productId || !products.get(db, productId)?.manageStock) continue;
    const move = { productId, variantId, orderId, userId, createdAt };
    moveStock(db, { ...move, type: 'sale', quantity: -quantity });
  }
}
