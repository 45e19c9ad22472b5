/*
 * Adds up the pieces still missing from purchases with status "ordered", one sum per shelf key.
 */
import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { piecesToCome, purchases, type StoredPurchase } from './purchases.ts';

/**
 * Returns the quantities that suppliers still have to deliver, by `shelfKey`. `isIncluded`: tells which purchases count.
 */
export function onOrder(
  db: Db,
  companyId: string,
  isIncluded: (purchase: StoredPurchase) => boolean = () => true,
): Map<string, number> {
  const pieces = new Map<string, number>();
  const ordered = purchases.find(db, { companyId, status: 'ordered' }).filter(isIncluded);
  for (const item of ordered.flatMap(({ items }) => items)) {
    // A line not linked to a product has no shelf to count for.
    if (!item.productId) continue;
    const key = shelfKey(item.productId, item.variantId);
    // A surplus counts as 0: lines with 10 and -2 to come give 10, not 8.
    pieces.set(key, roundQty((pieces.get(key) ?? 0) + Math.max(0, piecesToCome(item))));
  }
  return pieces;
}
