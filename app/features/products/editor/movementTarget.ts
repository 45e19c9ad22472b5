import type { Product } from '@torvi/contracts';
import type { ProductFormValues } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import { type StockMovementTarget, savedTarget } from '../shared/movements/typedMovement.ts';

/**
 * Returns the product whose stock is moved, for the movement sheet. A new product has its initial stock from the form.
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
