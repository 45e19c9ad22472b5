import {
  computeStockValueCents,
  inPieces,
  type ProductVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

/** What has a balance of its own: a product without variants, or one variant. */
export interface StockedItem {
  product: StoredProduct;
  variant: ProductVariant | null;
  manageStock: boolean;
  stock: number;
  /** The minimum that applies: a variant without one has its product's. */
  minStock: number | null;
}

export function stockedItem(product: StoredProduct, variant: ProductVariant | null): StockedItem {
  const { manageStock } = product;
  const { stock } = variant ?? product;
  return { product, variant, manageStock, stock, minStock: variant?.minStock ?? product.minStock };
}

/** Tells things on the shelf apart, and movements of them. */
export const shelfKey = (productId: string, variantId: string | null) =>
  `${productId}/${variantId ?? ''}`;

export const itemKey = ({ product, variant }: Pick<StockedItem, 'product' | 'variant'>) =>
  shelfKey(product.id, variant?.id ?? null);

/** Product and variant as one name. */
export function nameOf({ product, variant }: StockedItem): string {
  return variant ? `${product.name} ${variant.name}` : product.name;
}

export const priceCentsOf = ({ product, variant }: StockedItem) =>
  variant?.priceCents ?? product.priceCents;
export const costCentsOf = ({ product, variant }: Pick<StockedItem, 'product' | 'variant'>) =>
  variant?.costCents ?? product.costCents;
export const valueCentsOf = (item: StockedItem) => computeStockValueCents(item, priceCentsOf(item));

export const piecesOf = (items: readonly StockedItem[]) =>
  roundQty(sumOf(items, ({ product, stock }) => inPieces(stock, product.unit)));

/** For sorting by stock: balances that nobody counts say nothing, and come last. */
export function countedFirst(a: Counted, b: Counted): number {
  return Number(b.manageStock) - Number(a.manageStock);
}

type Counted = Pick<StockedItem, 'manageStock'>;

export function stockedItemsOf(product: StoredProduct): StockedItem[] {
  if (product.variants.length === 0) return [stockedItem(product, null)];
  return product.variants.map((variant) => stockedItem(product, variant));
}

/** What the shop sells and keeps a balance of, by name. */
export function countableItems(
  db: Db,
  companyId: string,
  categoryId?: readonly string[],
): StockedItem[] {
  const counted = { companyId, isListed: true, isActive: true, manageStock: true, categoryId };
  return countableItemsOf(products.find(db, counted, { order: 'name' }));
}

/** The countable items of products that were read already. */
export const countableItemsOf = (listed: readonly StoredProduct[]): StockedItem[] =>
  listed
    .filter(({ isActive, manageStock }) => isActive && manageStock)
    .flatMap(stockedItemsOf)
    .filter(({ variant }) => variant?.isActive !== false);
