import type { InventoryApplyResult } from '@torvi/contracts';
import { addTimeForRecord } from '../database/timeLimit.ts';
import { products } from '../products/products.ts';
import { moveStocks, type StockKeeper } from '../products/stock.ts';
import type { StockedItem } from '../products/stockedItems.ts';
import {
  countLines,
  differenceOf,
  goodsIn,
  inventoryCounts,
  type StoredCount,
  type StoredLine,
} from './counts.ts';
import { lossesOf } from './losses.ts';

interface Applied {
  userId: string;
  at: string;
}

/**
 * Applies a stock count. The differences are added to today's stock, which already includes the sales since the count.
 */
export function applyCount(
  keeper: StockKeeper,
  count: StoredCount,
  { userId, at }: Applied,
): InventoryApplyResult {
  const { db } = keeper;
  const { id: inventoryCountId } = count;
  const lines = countLines.find(db, { countId: inventoryCountId });
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  const found = products.find(db, { id: { oneOf: productIds } });
  const productOf = new Map(found.map((product) => [product.id, product]));
  const result: InventoryApplyResult = { adjusted: [], uncounted: [], skipped: [] };
  const wrong: { line: StoredLine; item: StockedItem; difference: number }[] = [];
  for (const line of lines) {
    addTimeForRecord(line.id);
    const difference = differenceOf(line);
    if (difference === null) result.uncounted.push(pieceOf(line));
    if (!difference) continue;

    const item = goodsIn(productOf.get(line.productId), line);
    if (typeof item === 'string') result.skipped.push({ ...pieceOf(line), reason: item });
    else wrong.push({ line, item, difference });
  }

  const wrongLines = wrong.map(({ line }) => line);
  const losses = lossesOf(db, count, wrongLines);
  moveStocks(keeper, (moveOne) => {
    for (const { line, item, difference } of wrong) {
      const { quantity, balanceAfter: stockAfter } = moveOne({
        productId: line.productId,
        variantId: line.variantId,
        type: 'inventory',
        lost: losses.get(line.id) ?? 0,
        quantity: difference,
        userId,
        inventoryCountId,
        createdAt: at,
      });
      const { stock: stockBefore } = item;
      result.adjusted.push({ ...pieceOf(line), stockBefore, stockAfter, quantity });
    }
  });
  inventoryCounts.change(db, inventoryCountId, {
    status: 'applied',
    appliedAt: at,
    appliedById: userId,
  });
  return result;
}

const pieceOf = ({ id: itemId, productName, variantName }: StoredLine) => ({
  itemId,
  productName,
  variantName,
});
