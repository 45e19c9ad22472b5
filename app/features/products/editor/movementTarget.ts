import type { Product } from '@torvi/contracts';
import type { ProductFormValues } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import { type StockMovementTarget, savedTarget } from '../shared/movements/typedMovement.ts';

/**
 * Returns the stock that a movement changes: that of the saved product, or the initial stock in the form of a new one.
 */
export function movementTarget(
  product: Product | undefined,
  values: ProductFormValues,
  variantKey: string | null,
): StockMovementTarget {
  if (product) return savedTarget(product, variantKey);
  return {
    name: values.name.trim() || 'Novo produto',
    unit: values.unit,
    stock: values.initialStock,
    variants: values.variants.map((row) => ({ ...row, name: joinVariantValues(row.values) })),
    variantKey,
  };
}
