import type { Db } from '../database/database.ts';
import { type SalesCondition, type SoldOrder, soldOrders } from './soldOrders.ts';

const mostKept = 20;

/**
 * Works something out of a store's sales. Thousands of them take their time, and every open home screen asks after
 * each new one, so the result is kept for as long as the very same sales are asked for.
 */
export function cacheBySales<Result>(work: (sales: Iterable<SoldOrder>) => Result) {
  const results = new WeakMap<Db, Map<string, Result>>();
  return (db: Db, sold: SalesCondition): Result => {
    const kept = results.get(db) ?? new Map<string, Result>();
    results.set(db, kept);
    const found = soldOrders.groups(db, sold, { by: [], sum: ['fingerprint'] });
    const key = JSON.stringify([sold, found]);
    const result = kept.get(key) ?? work(soldOrders.stream(db, sold, { order: 'soldAt' }));
    // What was asked for last stays longest.
    kept.delete(key);
    kept.set(key, result);
    const [oldest = key] = kept.keys();
    if (kept.size > mostKept) kept.delete(oldest);
    return result;
  };
}
