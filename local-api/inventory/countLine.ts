import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { movements, moveStocks, type StockKeeper } from '../products/stock.ts';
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
 * Corrects the stock and the stock counts when an offline sale arrives late. Example: a piece is sold offline at 10:00,
 * the shelf is counted at 11:00, and the sale arrives at 12:00. The piece looked lost, because the recorded stock still
 * included it. If the count was already applied, or a user has entered the new stock by hand, the piece was removed from
 * the stock. It is then added back, because the sale removes it again.
 */
export function correctCountsForLateSale(keeper: StockKeeper, order: StoredOrder) {
  const { db } = keeper;
  const { companyId, createdAt: soldAt, recordedById: userId } = order;
  const counts = inventoryCounts
    .find(db, { companyId, status: ['open', 'applied'] }, { order: 'number' })
    .filter(({ appliedAt }) => appliedAt === null || appliedAt > soldAt);
  moveStocks(keeper, (moveOne) => {
    for (const { productId, variantId, quantity } of order.items) {
      if (productId === null) continue;
      const piece = { productId, variantId };
      if (typeof goodsOf(db, piece) === 'string') continue;
      const sinceSale = { type: 'adjustment', createdAt: { from: soldAt } } as const;
      const [typed] = movements.find(db, { ...piece, ...sinceSale });
      // Only the first count after the sale is wrong, because it corrects the recorded stock for later ones. If a user
      // entered the stock between the sale and this count, all counts are right.
      const isWrong = ({ comparedAt }: StoredLine) =>
        comparedAt !== null && comparedAt > soldAt && !(typed && typed.createdAt <= comparedAt);
      const countId = counts.map(({ id }) => id);
      const line = countLines.find(db, { countId, ...piece }).find(isWrong);
      if (line) countLines.put(db, { ...line, systemQty: roundQty(line.systemQty - quantity) });

      const count = counts.find(({ id, appliedAt }) => id === line?.countId && appliedAt);
      const createdAt = count?.appliedAt ?? typed?.createdAt;
      if (!createdAt) continue;
      const inventoryCountId = count?.id ?? typed?.inventoryCountId ?? null;
      const lost = inventoryCountId ? lostIn(db, productId, inventoryCountId) : 0;
      moveOne({
        ...piece,
        type: 'inventory',
        quantity,
        lost: -Math.min(quantity, lost),
        reason: count ? 'Já descontado na contagem' : 'Já descontado no ajuste de saldo',
        userId,
        inventoryCountId,
        createdAt,
      });
    }
  });
}
