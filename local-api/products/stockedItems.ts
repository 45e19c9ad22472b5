import {
  computeStockValueCents,
  inPieces,
  type ProductVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

/** Product without variants, or a single variant. Each has its own stock. */
export interface StockedItem {
  product: StoredProduct;
  variant: ProductVariant | null;
  manageStock: boolean;
  stock: number;
  /** Minimum stock. A variant without a minimum has that of its product. */
  minStock: number | null;
}

export function stockedItem(product: StoredProduct, variant: ProductVariant | null): StockedItem {
  const { manageStock } = product;
  const { stock } = variant ?? product;
  return { product, variant, manageStock, stock, minStock: variant?.minStock ?? product.minStock };
}

/** Returns the key by which quantities of a product or variant are stored in maps. */
export const shelfKey = (productId: string, variantId: string | null) =>
  `${productId}/${variantId ?? ''}`;

export const itemKey = ({ product, variant }: Pick<StockedItem, 'product' | 'variant'>) =>
  shelfKey(product.id, variant?.id ?? null);

export function nameOf({ product, variant }: StockedItem): string {
  return variant ? `${product.name} ${variant.name}` : product.name;
}

export const listPriceCentsOf = ({ product, variant }: StockedItem) =>
  variant?.priceCents ?? product.priceCents;
export const costCentsOf = ({ product, variant }: Pick<StockedItem, 'product' | 'variant'>) =>
  variant?.costCents ?? product.costCents;
export const retailValueCentsOf = (item: StockedItem) =>
  computeStockValueCents(item, listPriceCentsOf(item));

export const totalPieces = (items: readonly StockedItem[]) =>
  roundQty(sumOf(items, ({ product, stock }) => inPieces(stock, product.unit)));

/** Compares two items for sorting. Items without stock control come last, since their stock isn't known. */
export function countedFirst(a: Counted, b: Counted): number {
  return Number(b.manageStock) - Number(a.manageStock);
}

type Counted = Pick<StockedItem, 'manageStock'>;

export function stockedItemsOf(product: StoredProduct): StockedItem[] {
  if (product.variants.length === 0) return [stockedItem(product, null)];
  return product.variants.map((variant) => stockedItem(product, variant));
}

/** Returns the active products and variants with stock control, sorted by name. */
export function countableItems(
  db: Db,
  companyId: string,
  categoryId?: readonly string[],
): StockedItem[] {
  const counted = { companyId, isListed: true, isActive: true, manageStock: true, categoryId };
  return countableItemsOf(products.find(db, counted, { order: 'name' }));
}

/** Returns the active products and variants with stock control from a list of products that are already loaded. */
export const countableItemsOf = (listed: readonly StoredProduct[]): StockedItem[] =>
  listed
    .filter(({ isActive, manageStock }) => isActive && manageStock)
    .flatMap(stockedItemsOf)
    .filter(({ variant }) => variant?.isActive !== false);
