/*
 * Builds the keys under which product, stock and category data is cached, ordered from general to
 * specific, so that a shared prefix selects a whole group.
 */
import type { ProductListQuery, StockItemsQuery } from '@torvi/contracts';

export type ProductFilters = Pick<
  ProductListQuery,
  'q' | 'categoryId' | 'sort' | 'missing' | 'active'
>;
export type StockFilters = Pick<StockItemsQuery, 'q' | 'filter' | 'sort'>;

const products = ['products'] as const;
const productLists = [...products, 'list'] as const;
const stock = ['stock'] as const;

/** Keys of cached queries. Those for products start with `products`, so invalidating that key refreshes all of them. */
export const productKeys = {
  products,
  productLists,
  // The filters are part of the key, so each combination has its own cached list.
  productList: (filters: ProductFilters) => [...productLists, filters] as const,
  productCount: [...products, 'count'] as const,
  product: (id: string) => [...products, 'detail', id] as const,
  // A null variant becomes 'all': ('p1', null) gives ['products', 'movements', 'p1', 'all'].
  movements: (productId: string, variantId: string | null) =>
    [...products, 'movements', productId, variantId ?? 'all'] as const,
  templates: [...products, 'variation-templates'] as const,
  stock,
  stockItems: (filters: StockFilters) => [...stock, 'items', filters] as const,
  // Starts with `stock`, so invalidating `products` alone doesn't reach it.
  orderedPieces: (productId: string) => [...stock, 'ordered', productId] as const,
  stockSummary: [...stock, 'summary'] as const,
  categories: ['categories'] as const,
  aiStatus: ['ai', 'status'] as const,
};
