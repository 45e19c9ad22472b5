import { addDays, inPieces, roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { shelfKey } from '../products/stockedItems.ts';
import { lastDays, type Span } from '../server/spanOf.ts';
import { cacheBySales } from './cacheBySales.ts';
import { type SoldLine, type SoldOrder, salesConditionFor } from './soldOrders.ts';

export interface NetSoldPieces extends Pick<SoldLine, 'productId' | 'variantId' | 'quantity'> {
  /**
   * Number of pieces, for adding up different products. If a product is sold by weight or length, each sale counts as
   * one piece.
   */
  pieces: number;
}

/**
 * Returns what customers bought in the last `days` days and didn't return, by `shelfKey`. An open *condicional* is no
 * sale. Returned pieces are subtracted on the day of their sale, not of their return.
 */
export function netSoldPieces(
  { db, companyId, timezone }: { db: Db; companyId: string; timezone: string },
  days: number,
): ReadonlyMap<string, NetSoldPieces> {
  const { from, to } = lastDays(days, timezone);
  const within = (span: Span) =>
    piecesIn(db, salesConditionFor({ companyId, timezone }, span)).values();
  // Today is calculated separately, so that a new sale leaves the cached result of all earlier days valid.
  return addedUp([...within({ from, to: addDays(to, -1) }), ...within({ from: to, to })]);
}

const piecesIn = cacheBySales((sales) => addedUp(linesOf(sales)));

function* linesOf(sales: Iterable<SoldOrder>) {
  for (const { lines } of sales) {
    for (const line of lines) yield { ...line, pieces: inPieces(line.quantity, line.unit) };
  }
}

function addedUp(kept: Iterable<NetSoldPieces>): ReadonlyMap<string, NetSoldPieces> {
  const sum = new Map<string, NetSoldPieces>();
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
