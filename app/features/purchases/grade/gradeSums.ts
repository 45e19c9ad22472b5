import { type Product, type ProductVariant, roundQty, sumOf } from '@torvi/contracts';
import { buildVariantGrid } from '../shared/variantGrid.ts';
import type { GradeQuantities } from './gradeLines.ts';

export function sumQuantities(quantities: GradeQuantities, keys: readonly string[]): number {
  return roundQty(sumOf(keys, (key) => quantities[key] ?? 0));
}

/** The variants that have a field in the grade: those on sale, and others that were bought already. */
export function variantsWithField(product: Product, bought: GradeQuantities): ProductVariant[] {
  const { cells } = buildVariantGrid(product);
  const shown = new Set([...cells.values()].map(({ variant }) => variant.id));
  return product.variants.filter(
    ({ id, isActive }) => shown.has(id) && (isActive || (bought[id] ?? 0) > 0),
  );
}
