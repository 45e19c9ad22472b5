import { lineTotalCents } from '../sales/totals.ts';

/** Why a balance changed. Only some of them are for people to choose: see `manualMovementTypes`. */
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
  /** The minimum that applies: a variant without one of its own has its product's. */
  minStock: number | null;
}

export function stockStatusOf({ manageStock, stock, minStock }: Stocked): StockStatus {
  if (!manageStock) return 'unmanaged';
  if (stock <= 0) return 'out';
  return minStock !== null && stock <= minStock ? 'low' : 'in_stock';
}

/** What the pieces are worth at that price. A balance below 0 is a mistake, no debt. */
export function computeStockValueCents(
  { stock }: Pick<Stocked, 'stock'>,
  unitCents: number,
): number {
  return lineTotalCents(Math.max(0, stock), unitCents);
}
