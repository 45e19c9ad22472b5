/*
 * Turns the four package measures into one line that tells whether none, some or all of them are
 * filled in.
 */
import { joined } from '@torvi/contracts';
import { formatQtyInput } from '#core/quantity/quantities.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

type Package = Pick<ProductFormValues, 'weightGrams' | 'lengthCm' | 'widthCm' | 'heightCm'>;

/** Describes weight and size of the package: "300 g · 30 × 20,5 × 5 cm". */
export function packageSummary({ weightGrams, lengthCm, widthCm, heightCm }: Package): string {
  const sides = [lengthCm, widthCm, heightCm];
  // Null and 0 both count as not filled in.
  const isFilled = (measure: number | null) => (measure ?? 0) > 0;
  if (![weightGrams, ...sides].some(isFilled)) return 'Para calcular o frete dos pedidos online';

  const weight = isFilled(weightGrams) && `${weightGrams} g`;
  // The size needs all three sides: 30 × 20 without a height is left out. If the weight is missing
  // too, the fallback below applies.
  const size = sides.every(isFilled) && `${sides.map(formatQtyInput).join(' × ')} cm`;
  return joined(' · ', [weight, size]) || 'Preenchido em parte';
}
