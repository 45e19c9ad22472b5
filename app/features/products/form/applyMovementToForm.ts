import { balanceAfter, type DraftMovement } from '../shared/movements/typedMovement.ts';
import type { ProductFormValues } from './productForm.ts';

/** Applies a stock movement to the initial stock of a new product. The result is never below 0. */
export function applyMovementToForm(
  values: ProductFormValues,
  movement: DraftMovement,
): ProductFormValues {
  const { variantKey } = movement;
  const moved = (stock: number) => Math.max(0, balanceAfter(stock, movement));
  if (variantKey === null) return { ...values, initialStock: moved(values.initialStock) };
  return {
    ...values,
    variants: values.variants.map((row) =>
      row.key === variantKey ? { ...row, stock: moved(row.stock) } : row,
    ),
  };
}
