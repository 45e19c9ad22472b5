import type { Customer } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { orders } from './orders.ts';

type PurchaseFigures = Pick<Customer, 'ordersCount' | 'totalSpentCents' | 'lastPurchaseAt'>;

/** What a customer has bought so far. */
export function purchaseFigures(db: Db, customerId: string): PurchaseFigures {
  const purchases = orders.withKey(db, customerId).filter(({ status }) => status === 'completed');
  const times = purchases.map(({ completedAt }) => completedAt ?? '');
  return {
    ordersCount: purchases.length,
    totalSpentCents: purchases.reduce((sum, { totalCents }) => sum + totalCents, 0),
    lastPurchaseAt: times.sort().at(-1) ?? null,
  };
}
