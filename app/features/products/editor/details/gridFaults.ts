import type { FieldMessages } from '@torvi/contracts';
import type { ProductFormVariant } from '../../form/productForm.ts';
import { joinVariantValues } from '../../form/variantGrid.ts';

const shown = 3;

/** What is wrong with the grid as a whole, and with single combinations by their names. */
export function gridFaults(
  errors: FieldMessages,
  variants: readonly ProductFormVariant[],
): string[] {
  const faults = Object.entries(errors).flatMap(([path, message]) => {
    const [field, row] = path.split('.');
    if (field !== 'variants') return [];
    const variant = row === undefined ? undefined : variants[Number(row)];
    return variant ? `${joinVariantValues(variant.values)}: ${message}` : message;
  });
  const more = faults.length - shown;
  return more > 0 ? [...faults.slice(0, shown), `E mais ${more} na grade.`] : faults;
}
