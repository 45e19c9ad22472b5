import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { lastDays } from '../server/spanOf.ts';
import { outOfSales } from './outOfSales.ts';
import { type SoldLine, soldOn } from './soldOrders.ts';

export type KeptPieces = Pick<SoldLine, 'productId' | 'variantId' | 'quantity'>;

/**
 * What customers bought in the last days and kept, by `shelfKey`. What was only lent is no sale, and what came back
 * is taken off the day on which it had been sold.
 */
export function keptPieces(
  { db, companyId, timezone }: { db: Db; companyId: string; timezone: string },
  days: number,
): ReadonlyMap<string, KeptPieces> {
  return piecesIn(db, soldOn({ companyId, timezone }, lastDays(days, timezone)));
}

const piecesIn = outOfSales((sales) => {
  const kept = new Map<string, KeptPieces>();
  for (const { lines } of sales) {
    for (const { productId, variantId, quantity } of lines) {
      const key = shelfKey(productId ?? '', variantId);
      const before = kept.get(key)?.quantity ?? 0;
      kept.set(key, { productId, variantId, quantity: roundQty(before + quantity) });
    }
  }
  return kept;
});
