import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredMovement } from '../products/stock.ts';
import { costCentsOf } from '../products/stockedItems.ts';
import { countLines, goodsOf, inventoryCounts, type StoredLine } from './counts.ts';

/**
 * A typed quantity was counted just now, so it is compared with the balance of now: what was sold since an
 * earlier count has left both the shelf and the system. Null: not counted after all.
 */
export function typeCount(db: Db, line: StoredLine, countedQty: number | null): StoredLine {
  if (countedQty === null) return countLines.put(db, { ...line, countedQty, comparedAt: null });
  return countLines.put(db, { ...compared(db, line), countedQty: roundQty(countedQty) });
}

/**
 * Scans add up over minutes, so they are compared with the balance at the first one. Taking back all that
 * was scanned leaves the line uncounted: nobody said that there are none.
 */
export function scanCount(db: Db, line: StoredLine, qty: number): StoredLine {
  const countedQty = roundQty(Math.max(0, (line.countedQty ?? 0) + qty));
  if (qty < 0 && countedQty === 0) return typeCount(db, line, null);
  const started = line.countedQty === null ? compared(db, line) : line;
  return countLines.put(db, { ...started, countedQty });
}

function compared(db: Db, line: StoredLine): StoredLine {
  const item = goodsOf(db, line);
  const comparedAt = new Date().toISOString();
  if (typeof item === 'string') return { ...line, comparedAt };
  return { ...line, systemQty: item.stock, costCents: costCentsOf(item), comparedAt };
}

/**
 * Sales of a device that was offline reach the books late. Whoever counted after such a sale no longer found
 * its pieces, which the system still had.
 */
export function countWithoutSold(db: Db, sold: readonly StoredMovement[]) {
  const [first] = sold;
  if (!first) return;
  const open = inventoryCounts.find(db, { companyId: first.companyId, status: 'open' });
  for (const { id: countId } of open) {
    for (const { productId, variantId, quantity, createdAt } of sold) {
      const line = countLines.first(db, { countId, productId, variantId });
      if (!line?.comparedAt || line.comparedAt <= createdAt) continue;
      countLines.put(db, { ...line, systemQty: roundQty(line.systemQty + quantity) });
    }
  }
}
