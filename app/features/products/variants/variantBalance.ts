import { roundQty, sumOf } from '@torvi/contracts';
import type { ProductFormVariant } from '../form/productForm.ts';

/** The balances of a saved product's combinations, by their ids. A new product has none. */
export type ServerStock = ReadonlyMap<string, number> | undefined;

/** Null for a combination that isn't saved yet: its stock is still to be typed. */
export function savedBalance({ id }: ProductFormVariant, serverStock: ServerStock): number | null {
  return id && serverStock ? (serverStock.get(id) ?? 0) : null;
}

export function totalBalance(
  variants: readonly ProductFormVariant[],
  serverStock: ServerStock,
): number {
  const balances = variants.map((variant) => savedBalance(variant, serverStock) ?? variant.stock);
  return roundQty(sumOf(balances, Number));
}
