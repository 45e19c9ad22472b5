import { codeKey, type InventoryCount, lineTotalCents, roundQty } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { similarText } from '../database/similarText.ts';
import { listText, searchText } from '../database/where.ts';
import { products, type StoredProduct } from '../products/products.ts';
import { costCentsOf, type StockedItem, stockedItem } from '../products/stockedItems.ts';

export interface StoredCount
  extends Omit<InventoryCount, 'startedByName' | 'appliedByName' | 'summary'> {
  companyId: string;
  startedById: string | null;
  appliedById: string | null;
  /** Ids of the users who have counted pieces. */
  counterIds: string[];
}

export const inventoryCounts = new Collection('inventory_counts', {
  columns: ({ companyId, status, number }: StoredCount) => ({ companyId, status, number }),
  indexes: [
    ['companyId', 'number'],
    ['companyId', 'status', 'number'],
  ],
});

/** Product data that is copied into a line, since the product may be deleted before the count ends. */
interface Goods {
  productId: string;
  variantId: string | null;
  productName: string;
  variantName: string | null;
  code: string | null;
  sku: string | null;
  barcode: string | null;
  unit: string;
  costCents: number | null;
}

export interface StoredLine extends Goods {
  id: string;
  companyId: string;
  countId: string;
  /** Quantity that should have been on the shelf at `comparedAt`, or at the start of the count if that is null. */
  systemQty: number;
  countedQty: number | null;
  comparedAt: string | null;
}

/** Lines of stock counts, one for each product or variant. */
export const countLines = new Collection('inventory_lines', {
  columns: (line: StoredLine) => ({
    companyId: line.companyId,
    countId: line.countId,
    productId: line.productId,
    variantId: line.variantId,
    standing: standingOf(line),
    difference: differenceOf(line),
    differenceCostCents: differenceCostOf(line),
    text: searchText(line.productName, line.variantName, line.code, line.sku),
    codeKeys: listText([line.code, line.sku, line.barcode].map(codeKey)),
    similarText: similarText(line.productName, line.variantName, line.code, line.sku),
  }),
  indexes: [
    ['companyId'],
    ['countId', 'productId', 'variantId'],
    // Speeds up the totals of a count, which are calculated after every scan.
    ['countId', 'standing', 'difference', 'differenceCostCents'],
    ['countId', 'text', 'codeKeys', 'standing'],
    ['countId', 'similarText'],
  ],
});

export type Standing = 'pending' | 'right' | 'missing' | 'surplus';

function standingOf(line: StoredLine): Standing {
  const difference = differenceOf(line);
  if (difference === null) return 'pending';
  if (difference === 0) return 'right';
  return difference < 0 ? 'missing' : 'surplus';
}

type Compared = Pick<StoredLine, 'countedQty' | 'systemQty' | 'costCents'>;

export function differenceOf({ countedQty, systemQty }: Compared): number | null {
  return countedQty === null ? null : roundQty(countedQty - systemQty);
}

export function differenceCostOf(line: Compared): number | null {
  const difference = differenceOf(line);
  if (difference === null || line.costCents === null) return null;
  return lineTotalCents(difference, line.costCents);
}

export function describeGoods(item: StockedItem): Goods {
  const { product, variant } = item;
  return {
    productId: product.id,
    variantId: variant?.id ?? null,
    productName: product.name,
    variantName: variant?.name ?? null,
    code: product.code,
    sku: variant?.sku ?? null,
    barcode: (variant ?? product).barcode,
    unit: product.unit,
    costCents: costCentsOf(item),
  };
}

/**
 * Returns the current product or variant of a line. If it can't be counted any more, returns the reason as a message
 * for the user.
 */
export const goodsOf = (db: Db, line: Pick<Goods, 'productId' | 'variantId'>) =>
  goodsIn(products.get(db, line.productId), line);

/** Does the same as `goodsOf` for a product that is already loaded. Undefined: it no longer exists. */
export function goodsIn(
  product: StoredProduct | undefined,
  { variantId }: Pick<Goods, 'variantId'>,
): StockedItem | string {
  if (!product || product.deletedAt) return 'O produto foi excluído.';
  if (!product.manageStock) return 'O controle de estoque do produto foi desligado.';
  if (variantId === null && product.variants.length > 0) return 'O produto ganhou variações.';
  const variant = product.variants.find(({ id }) => id === variantId) ?? null;
  if (variantId !== null && !variant) return 'Esta variação não existe mais.';
  return stockedItem(product, variant);
}
