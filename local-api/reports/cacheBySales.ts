import type { Db } from '../database/database.ts';
import { type SalesCondition, type SoldOrder, soldOrders } from './soldOrders.ts';

const mostKept = 20;

/**
 * Returns a function that calculates something from a store's sales and caches the result until these sales change.
 * With thousands of sales, a calculation takes long, and every open home page requests it after each sale.
 */
export function cacheBySales<Result>(work: (sales: Iterable<SoldOrder>) => Result) {
  const results = new WeakMap<Db, Map<string, Result>>();
  return (db: Db, sold: SalesCondition): Result => {
    const kept = results.get(db) ?? new Map<string, Result>();
    results.set(db, kept);
    const found = soldOrders.groups(db, sold, { by: [], sum: ['fingerprint'] });
    const key = JSON.stringify([sold, found]);
    const result = kept.get(key) ?? work(soldOrders.stream(db, sold, { order: 'soldAt' }));
    // Moves the result to the end of the map, so that the least recently used result is removed first.
    kept.delete(key);
    kept.set(key, result);
    const [oldest = key] = kept.keys();
    if (kept.size > mostKept) kept.delete(oldest);
    return result;
  };
}
