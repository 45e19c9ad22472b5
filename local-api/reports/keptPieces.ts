import { addDays, inPieces, roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { lastDays, type Span } from '../server/spanOf.ts';
import { outOfSales } from './outOfSales.ts';
import { type SoldLine, type SoldOrder, soldOn } from './soldOrders.ts';

export interface KeptPieces extends Pick<SoldLine, 'productId' | 'variantId' | 'quantity'> {
  /** For adding up different goods: of what is weighed or measured, each sale counts as one. */
  pieces: number;
}

/**
 * What customers bought in the last days and kept, by `shelfKey`. What was only lent is no sale, and what came back
 * is taken off the day on which it had been sold.
 */
export function keptPieces(
  { db, companyId, timezone }: { db: Db; companyId: string; timezone: string },
  days: number,
): ReadonlyMap<string, KeptPieces> {
  const { from, to } = lastDays(days, timezone);
  const within = (span: Span) => piecesIn(db, soldOn({ companyId, timezone }, span)).values();
  // A new sale changes the sum of today alone.
  return addedUp([...within({ from, to: addDays(to, -1) }), ...within({ from: to, to })]);
}

const piecesIn = outOfSales((sales) => addedUp(linesOf(sales)));

function* linesOf(sales: Iterable<SoldOrder>) {
  for (const { lines } of sales) {
    for (const line of lines) yield { ...line, pieces: inPieces(line.quantity, line.unit) };
  }
}

function addedUp(kept: Iterable<KeptPieces>): ReadonlyMap<string, KeptPieces> {
  const sum = new Map<string, KeptPieces>();
  for (const { productId, variantId, quantity, pieces } of kept) {
    const key = shelfKey(productId ?? '', variantId);
    const before = sum.get(key);
    sum.set(key, {
      productId,
      variantId,
      quantity: roundQty((before?.quantity ?? 0) + quantity),
      pieces: roundQty((before?.pieces ?? 0) + pieces),
    });
  }
  return sum;
}
