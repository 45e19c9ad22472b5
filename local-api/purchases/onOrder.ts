import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { piecesToCome, purchases } from './purchases.ts';

/** Returns the quantities that suppliers still have to deliver, by `shelfKey`. */
export function onOrder(db: Db, companyId: string): Map<string, number> {
  const pieces = new Map<string, number>();
  const ordered = purchases.find(db, { companyId, status: 'ordered' });
  for (const item of ordered.flatMap(({ items }) => items)) {
    if (!item.productId) continue;
    const key = shelfKey(item.productId, item.variantId);
    pieces.set(key, roundQty((pieces.get(key) ?? 0) + Math.max(0, piecesToCome(item))));
  }
  return pieces;
}
