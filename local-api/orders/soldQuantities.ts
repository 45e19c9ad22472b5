import type { Db } from '../database/database.ts';
import { orders } from './orders.ts';

/** How much was sold of each product, returned pieces not counted. */
export function soldQuantities(db: Db, storeId: string): Map<string, number> {
  const sold = new Map<string, number>();
  for (const { status, items } of orders.ofStore(db, storeId)) {
    if (status !== 'completed') continue;
    for (const { productId, quantity, returnedQty } of items) {
      if (productId) sold.set(productId, (sold.get(productId) ?? 0) + quantity - returnedQty);
    }
  }
  return sold;
}
