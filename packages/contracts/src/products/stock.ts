import { lineTotalCents } from '../sales/totals.ts';

/**
 * Reason for a stock movement. Users can choose only those in `manualMovementTypes`; the others are booked
 * automatically.
 */
export type StockMovementKind =
  | 'initial'
  | 'entry'
  | 'exit'
  | 'adjustment'
  | 'sale'
  | 'sale_cancel'
  | 'return'
  | 'purchase'
  | 'inventory'
  | 'loss';

export type StockStatus = 'in_stock' | 'low' | 'out' | 'unmanaged';

export const stockStatusLabels: Readonly<Record<StockStatus, string>> = {
  in_stock: 'Em estoque',
  low: 'Estoque baixo',
  out: 'Esgotado',
  unmanaged: 'Sem controle',
};

interface Stocked {
  manageStock: boolean;
  stock: number;
  /** Minimum stock of the variant, or else of its product. */
  minStock: number | null;
}

export function stockStatusOf({ manageStock, stock, minStock }: Stocked): StockStatus {
  if (!manageStock) return 'unmanaged';
  if (stock <= 0) return 'out';
  return minStock !== null && stock <= minStock ? 'low' : 'in_stock';
}

/** Calculates the value of the stock at a unit price. A negative stock is an error in the books and has the value 0. */
export function computeStockValueCents(
  { stock }: Pick<Stocked, 'stock'>,
  unitCents: number,
): number {
  return lineTotalCents(Math.max(0, stock), unitCents);
}
