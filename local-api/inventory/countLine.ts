import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { moveStock, type StockKeeper } from '../products/stock.ts';
import { costCentsOf } from '../products/stockedItems.ts';
import { countLines, goodsOf, inventoryCounts, type StoredLine } from './counts.ts';
import { lostIn } from './losses.ts';
import type { ShelfQtyReader } from './shelfQtyReader.ts';

/** Expected quantities at the time of counting, with which the counted ones are compared. */
export interface Shelf {
  at: string;
  qtyOf: ShelfQtyReader;
}

export const shelfNow = (qtyOf: ShelfQtyReader): Shelf => ({
  at: new Date().toISOString(),
  qtyOf,
});

/**
 * Saves a counted quantity, and the quantity that should have been on the shelf at that time. `countedQty` null: the
 * line becomes uncounted again.
 */
export function setCountedQty(
  db: Db,
  line: StoredLine,
  countedQty: number | null,
  shelf: Shelf,
): StoredLine {
  if (countedQty === null) return countLines.put(db, { ...line, countedQty, comparedAt: null });
  return countLines.put(db, {
    ...compared(db, line, shelf),
    countedQty: roundQty(countedQty),
  });
}

/**
 * Adds scanned pieces, or removes them if `qty` is negative. When none are left, the line becomes uncounted instead of
 * 0: nobody has said that the shelf is empty.
 */
export function addScannedQty(db: Db, line: StoredLine, qty: number, shelf: Shelf): StoredLine {
  if (qty < 0 && (line.countedQty ?? 0) + qty <= 0) return setCountedQty(db, line, null, shelf);
  return addCountedQty(db, line, qty, shelf);
}

/**
 * Adds pieces to the counted quantity. Counting takes several minutes, so the total is compared with the stock at the
 * time of the first piece.
 */
export function addCountedQty(db: Db, line: StoredLine, qty: number, shelf: Shelf): StoredLine {
  // Another user has already reset the quantity from which these pieces should be removed.
  if (qty < 0 && line.countedQty === null) return line;
  const countedQty = roundQty(Math.max(0, (line.countedQty ?? 0) + qty));
  const started = line.countedQty === null ? compared(db, line, shelf) : line;
  return countLines.put(db, { ...started, countedQty });
}

function compared(db: Db, line: StoredLine, shelf: Shelf): StoredLine {
  const item = goodsOf(db, line);
  const { at: comparedAt, qtyOf } = shelf;
  if (typeof item === 'string') return { ...line, comparedAt };
  return { ...line, systemQty: qtyOf(item), costCents: costCentsOf(item), comparedAt };
}

/**
 * Corrects stock counts when an offline sale arrives late. Example: a piece is sold offline at 10:00, the shelf is
 * counted at 11:00, and the sale arrives at 12:00. The piece looked lost, because the recorded stock still included it.
 * If the count was already applied, it has removed the piece from the stock. The piece is then added back, because the
 * sale removes it again.
 */
export function correctCountsForLateSale(keeper: StockKeeper, order: StoredOrder) {
  const { db } = keeper;
  const counts = inventoryCounts
    .find(db, { companyId: order.companyId, status: ['open', 'applied'] }, { order: 'number' })
    .filter(({ appliedAt }) => appliedAt === null || appliedAt > order.createdAt);
  if (counts.length === 0) return;
  for (const { productId, variantId, quantity } of order.items) {
    if (productId === null) continue;
    // Only the first count after the sale is wrong. It has corrected the recorded stock, so later counts are right.
    const line = countLines
      .find(db, { countId: counts.map(({ id }) => id), productId, variantId })
      .find(({ comparedAt }) => comparedAt !== null && comparedAt > order.createdAt);
    const count = counts.find(({ id }) => id === line?.countId);
    if (!line || !count || typeof goodsOf(db, line) === 'string') continue;
    countLines.put(db, { ...line, systemQty: roundQty(line.systemQty - quantity) });
    if (count.appliedAt === null) continue;
    moveStock(keeper, {
      productId,
      variantId,
      type: 'inventory',
      quantity,
      lost: -Math.min(quantity, lostIn(db, productId, count.id)),
      reason: 'Já descontado na contagem',
      userId: order.recordedById,
      inventoryCountId: count.id,
      createdAt: count.appliedAt,
    });
  }
}
