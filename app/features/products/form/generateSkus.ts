import { maxCodeLength } from '@torvi/contracts';
import type { ProductFormVariant } from './productForm.ts';

/** Adds missing SKUs, made of the prefix and the variant's values: "LEG-P-PRETO". */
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
 * Returns the prefix for generated SKUs: the product's code, or the initials of its name. If other products already use
 * these initials, a number is added.
 *
 * `isTaken` tells whether another product has codes that begin with `start`.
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
