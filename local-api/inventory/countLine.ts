import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { moveStock, type StockKeeper } from '../products/stock.ts';
import { costCentsOf } from '../products/stockedItems.ts';
import { countLines, goodsOf, inventoryCounts, type StoredLine } from './counts.ts';
import { lostIn } from './losses.ts';
import type { ShelfQtyReader } from './shelfQtyReader.ts';

/**
 * A typed quantity was counted just now, so it is compared with the balance of now: what was sold since an
 * earlier count has left both the shelf and the system. Null: not counted after all.
 */
export function setCountedQty(
  db: Db,
  line: StoredLine,
  countedQty: number | null,
  shelfQtyOf: ShelfQtyReader,
): StoredLine {
  if (countedQty === null) return countLines.put(db, { ...line, countedQty, comparedAt: null });
  return countLines.put(db, {
    ...compared(db, line, shelfQtyOf),
    countedQty: roundQty(countedQty),
  });
}

/** Taking back all that was scanned leaves the line uncounted: nobody said that there are none. */
export function addScannedQty(
  db: Db,
  line: StoredLine,
  qty: number,
  shelfQtyOf: ShelfQtyReader,
): StoredLine {
  if (qty < 0 && (line.countedQty ?? 0) + qty <= 0)
    return setCountedQty(db, line, null, shelfQtyOf);
  return addCountedQty(db, line, qty, shelfQtyOf);
}

/** Pieces add up over minutes, so they are compared with the balance at the first one. */
export function addCountedQty(
  db: Db,
  line: StoredLine,
  qty: number,
  shelfQtyOf: ShelfQtyReader,
): StoredLine {
  // Somebody else has taken back the count from which these are taken off.
  if (qty < 0 && line.countedQty === null) return line;
  const countedQty = roundQty(Math.max(0, (line.countedQty ?? 0) + qty));
  const started = line.countedQty === null ? compared(db, line, shelfQtyOf) : line;
  return countLines.put(db, { ...started, countedQty });
}

function compared(db: Db, line: StoredLine, shelfQtyOf: ShelfQtyReader): StoredLine {
  const item = goodsOf(db, line);
  const comparedAt = new Date().toISOString();
  if (typeof item === 'string') return { ...line, comparedAt };
  return { ...line, systemQty: shelfQtyOf(item), costCents: costCentsOf(item), comparedAt };
}

/**
 * Sales of a device that was offline reach the books late. Whoever counted after such a sale no longer found its
 * pieces, which the system still had. Where the count is applied by now, they have left the stock with it.
 */
export function correctCountsForLateSale(keeper: StockKeeper, order: StoredOrder) {
  const { db } = keeper;
  const counts = inventoryCounts
    .find(db, { companyId: order.companyId, status: ['open', 'applied'] }, { order: 'number' })
    .filter(({ appliedAt }) => appliedAt === null || appliedAt > order.createdAt);
  if (counts.length === 0) return;
  for (const { productId, variantId, quantity } of order.items) {
    if (productId === null) continue;
    // The first one: later counts began with a balance that was right again.
    const line = countLines
      .find(db, { countId: counts.map(({ id }) => id), productId, variantId })
      .find(({ comparedAt }) => comparedAt !== null && comparedAt > order.createdAt);
    const count = counts.find(({ id }) => id === line?.countId);
    if (!line || !count || typeof goodsOf(db, line) === 'string') continue;
    if (count.appliedAt === null) {
      countLines.put(db, { ...line, systemQty: roundQty(line.systemQty - quantity) });
      continue;
    }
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
