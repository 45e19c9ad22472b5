import { maxCodeLength } from '@torvi/contracts';
import type { ProductFormVariant } from './productForm.ts';

/** Gives every combination without a SKU one made of the prefix and its values. */
export function generateSkus(
  variants: readonly ProductFormVariant[],
  prefix: string,
): ProductFormVariant[] {
  return variants.map((variant) => {
    if (variant.sku !== '') return variant;
    const values = variant.values.map((value) => value.toUpperCase().replace(/\s/g, ''));
    return { ...variant, sku: [prefix, ...values].join('-').slice(0, maxCodeLength) };
  });
}

const mostNumbers = 30;

/**
 * The product's code, which no other has, or its initials. Other products may begin with the same letters: then a
 * number follows them. `isTaken` tells whether another product has codes with such a beginning.
 */
export async function skuPrefix(
  product: { code: string; name: string },
  isTaken: (start: string) => Promise<boolean>,
): Promise<string> {
  const code = product.code.trim();
  if (code) return code.toUpperCase();

  const letters = (initials(product.name) || 'PROD').toUpperCase();
  let prefix = letters;
  for (let number = 2; number <= mostNumbers && (await isTaken(`${prefix}-`)); number++) {
    prefix = letters + number;
  }
  return prefix;
}

function initials(name: string): string {
  const words = name.trim().split(/\s+/);
  return words
    .map((word) => word.charAt(0))
    .join('')
    .slice(0, 6);
}
