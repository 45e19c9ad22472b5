import { type Product, type ProductVariant, roundQty, sumOf } from '@torvi/contracts';
import { buildVariantGrid } from '../shared/variantGrid.ts';
import type { GradeQuantities } from './gradeLines.ts';

export function sumQuantities(quantities: GradeQuantities, keys: readonly string[]): number {
  return roundQty(sumOf(keys, (key) => quantities[key] ?? 0));
}

/** Returns the variants that get a quantity field: active ones, and inactive ones that are already in the purchase. */
export function variantsWithField(product: Product, bought: GradeQuantities): ProductVariant[] {
  const { cells } = buildVariantGrid(product);
  const shown = new Set([...cells.values()].map(({ variant }) => variant.id));
  return product.variants.filter(
    ({ id, isActive }) => shown.has(id) && (isActive || (bought[id] ?? 0) > 0),
  );
}
