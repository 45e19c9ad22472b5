import { roundQty, sumOf } from '@torvi/contracts';
import type { ProductFormVariant } from '../form/productForm.ts';

/** Stock of the saved variants, by id. Undefined: the product isn't saved yet. */
export type ServerStock = ReadonlyMap<string, number> | undefined;

/** Returns the stock of a saved variant. Null: the variant isn't saved yet, so the user can type its initial stock. */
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
