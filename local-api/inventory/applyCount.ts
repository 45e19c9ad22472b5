import type { InventoryApplyResult } from '@torvi/contracts';
import { moveStock, type StockKeeper } from '../products/stock.ts';
import { countLines, differenceOf, goodsOf, inventoryCounts, type StoredCount } from './counts.ts';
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
  const losses = lossesOf(db, count, lines);
  const result: InventoryApplyResult = { adjusted: [], uncounted: [], skipped: [] };
  for (const line of lines) {
    const { id: itemId, productId, variantId, productName, variantName } = line;
    const piece = { itemId, productName, variantName };
    const difference = differenceOf(line);
    if (difference === null) result.uncounted.push(piece);
    if (!difference) continue;

    const item = goodsOf(db, line);
    if (typeof item === 'string') {
      result.skipped.push({ ...piece, reason: item });
      continue;
    }
    const { quantity, balanceAfter: stockAfter } = moveStock(keeper, {
      productId,
      variantId,
      type: 'inventory',
      lost: losses.get(itemId) ?? 0,
      quantity: difference,
      userId,
      inventoryCountId,
      createdAt: at,
    });
    result.adjusted.push({ ...piece, stockBefore: item.stock, stockAfter, quantity });
  }
  inventoryCounts.change(db, inventoryCountId, {
    status: 'applied',
    appliedAt: at,
    appliedById: userId,
  });
  return result;
}
