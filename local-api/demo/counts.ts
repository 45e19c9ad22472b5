import type { Db } from '../database/database.ts';
import { applyCount } from '../inventory/applyCount.ts';
import { setCountedQty, shelfNow } from '../inventory/countLine.ts';
import { countLines, type StoredLine } from '../inventory/counts.ts';
import { shelfQtyReader } from '../inventory/shelfQtyReader.ts';
import { createCount } from '../inventory/startCount.ts';
import { categories } from '../products/categories.ts';
import { countableItems, itemKey, shelfKey } from '../products/stockedItems.ts';
import type { ShelfItem } from './addProduct.ts';
import { momentOf } from './moments.ts';
import type { DemoTrade } from './orderOf.ts';

/** Returns the time at which all stock was counted: a month ago, after closing time. */
export const countedAt = () => momentOf(30, 1.1);

/** Returns the difference between the counted and the recorded stock. Negative: pieces were missing. */
function foundOf({ product, left }: ShelfItem, index: number): number {
  if (!product.manageStock || left < 2) return 0;
  if (index % 13 === 4) return -1;
  return index % 31 === 9 ? 1 : 0;
}

/**
 * Returns the items with the stock that they need before the stock count. The count then adds its differences, which
 * results in the stock planned for today.
 */
export function shelvesBeforeCount(shelves: readonly ShelfItem[]): ShelfItem[] {
  return shelves.map((item, index) => ({ ...item, left: item.left - foundOf(item, index) }));
}

export function countEverything(db: Db, { companyId, sellers, shelves }: DemoTrade) {
  const at = countedAt();
  const userId = sellers[0]?.id ?? '';
  const count = createCount(db, countableItems(db, companyId), {
    companyId,
    name: 'Balanço geral',
    notes: null,
    scope: { type: 'all', categoryIds: [], productIds: [] },
    startedById: userId,
    createdAt: momentOf(30, 0.9),
  });
  const found = new Map(shelves.flat().map((item, index) => [itemKey(item), foundOf(item, index)]));
  for (const line of countLines.find(db, { countId: count.id })) {
    const difference = found.get(shelfKey(line.productId, line.variantId)) ?? 0;
    countLines.put(db, { ...line, countedQty: line.systemQty + difference, comparedAt: at });
  }
  applyCount({ db }, count, { userId, at });
}

/** Adds an open stock count of two categories, of which half has been counted today. */
export function beginCount(db: Db, { companyId, sellers }: DemoTrade) {
  const categoryIds = categories
    .find(db, { companyId })
    .filter(({ name }) => name === 'Leggings' || name === 'Tops')
    .map(({ id }) => id);
  const count = createCount(db, countableItems(db, companyId, categoryIds), {
    companyId,
    name: 'Araras da frente',
    notes: null,
    scope: { type: 'categories', categoryIds, productIds: [] },
    startedById: sellers[0]?.id ?? null,
    createdAt: momentOf(0, 0.5),
  });
  const lines = countLines.find(db, { countId: count.id });
  const shelf = shelfNow(shelfQtyReader(db, companyId));
  const seen = ({ systemQty }: StoredLine, index: number) =>
    index % 9 === 5 ? Math.max(systemQty - 1, 0) : systemQty;
  for (const [index, line] of lines.slice(0, lines.length / 2).entries()) {
    setCountedQty(db, line, seen(line, index), shelf);
  }
}
