import type { Db } from '../database/database.ts';
import { products } from '../products/products.ts';
import { moveStock, type StockKeeper } from '../products/stock.ts';
import { orders, type StoredOrder } from './orders.ts';

/** Everything but its number, which it gets when it is booked. */
export type NewOrder = Omit<StoredOrder, 'number'>;

export function addOrder(db: Db, order: NewOrder): StoredOrder {
  const last = orders.lastOfStore(db, order.companyId);
  return orders.put(db, { ...order, number: (last?.number ?? 0) + 1 });
}

/** The pieces of an order leave the shelf. */
export function takeFromStock(keeper: StockKeeper, order: StoredOrder) {
  const { id: orderId, sellerId: userId, createdAt } = order;
  for (const { productId, variantId, quantity } of order.items) {
    if (!productId || !products.get(keeper.db, productId)?.manageStock) continue;
    const move = { productId, variantId, orderId, userId, createdAt };
    moveStock(keeper, { ...move, type: 'sale', quantity: -quantity });
  }
}
