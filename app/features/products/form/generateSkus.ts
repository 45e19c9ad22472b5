import type { ProductFormVariant } from './productForm.ts';

/** Gives every combination without a SKU one made of the product's code or initials and its values. */
export function generateSkus(
  variants: readonly ProductFormVariant[],
  product: { code: string; name: string },
): ProductFormVariant[] {
  const prefix = (product.code.trim() || initials(product.name) || 'PROD').toUpperCase();
  return variants.map((variant) => {
    if (variant.sku !== '') return variant;
    const values = variant.values.map((value) => value.toUpperCase().replace(/\s/g, ''));
    return { ...variant, sku: [prefix, ...values].join('-').slice(0, 60) };
  });
}

function initials(name: string): string {
  const words = name.trim().split(/\s+/);
  return words
    .map((word) => word.charAt(0))
    .join('')
    .slice(0, 6);
}
