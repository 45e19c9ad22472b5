import type { Customer } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { orders, type StoredOrder } from './orders.ts';

export type PurchaseFigures = Pick<Customer, 'ordersCount' | 'totalSpentCents' | 'lastPurchaseAt'>;

/** What a customer has bought so far. */
export function purchaseFigures(db: Db, customerId: string): PurchaseFigures {
  return orders.withKey(db, customerId).reduce(withPurchase, noPurchases);
}

/** The same for everyone who has bought from a store. */
export function purchaseFiguresOfStore(db: Db, storeId: string): Map<string, PurchaseFigures> {
  const figures = new Map<string, PurchaseFigures>();
  for (const order of orders.ofStore(db, storeId)) {
    const { customerId } = order;
    if (!customerId) continue;
    figures.set(customerId, withPurchase(figures.get(customerId) ?? noPurchases, order));
  }
  return figures;
}

export const noPurchases: PurchaseFigures = {
  ordersCount: 0,
  totalSpentCents: 0,
  lastPurchaseAt: null,
};

function withPurchase(figures: PurchaseFigures, order: StoredOrder): PurchaseFigures {
  const { status, completedAt, totalCents } = order;
  if (status !== 'completed' || completedAt === null) return figures;
  const { ordersCount, totalSpentCents, lastPurchaseAt } = figures;
  return {
    ordersCount: ordersCount + 1,
    totalSpentCents: totalSpentCents + totalCents,
    lastPurchaseAt:
      lastPurchaseAt !== null && lastPurchaseAt > completedAt ? lastPurchaseAt : completedAt,
  };
}
