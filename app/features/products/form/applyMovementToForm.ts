import { roundQty } from '@torvi/contracts';
import type { ProductFormValues } from './productForm.ts';

/** A movement of a product that is not saved yet. */
export interface DraftMovement {
  /** The row of the grid; null for a product without variants. */
  variantKey: string | null;
  type: 'entry' | 'exit' | 'adjustment';
  quantity: number;
}

/** Changes the first balance that the product will be saved with. */
export function applyMovementToForm(
  values: ProductFormValues,
  { variantKey, type, quantity }: DraftMovement,
): ProductFormValues {
  const moved = (stock: number) => {
    const balance = { entry: stock + quantity, exit: stock - quantity, adjustment: quantity }[type];
    return Math.max(0, roundQty(balance));
  };
  if (variantKey === null) return { ...values, initialStock: moved(values.initialStock) };
  return {
    ...values,
    variants: values.variants.map((row) =>
      row.key === variantKey ? { ...row, stock: moved(row.stock) } : row,
    ),
  };
}
