import type { StoredProduct } from './products.ts';

export type StockStatus = 'unmanaged' | 'out' | 'low' | 'in_stock';

type Stocked = Pick<StoredProduct, 'manageStock' | 'stock' | 'minStock'>;

export function stockStatusOf({ manageStock, stock, minStock }: Stocked): StockStatus {
  if (!manageStock) return 'unmanaged';
  if (stock <= 0) return 'out';
  return minStock !== null && stock <= minStock ? 'low' : 'in_stock';
}
