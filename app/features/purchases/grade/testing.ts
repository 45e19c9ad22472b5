/*
 * Builds products for tests from a name and a list of options, giving each combination of option
 * values its own variant. Ids repeat the names, so a test can refer to a size simply as `P`.
 */
import { combinationsOf, type Product, type ProductVariant } from '@torvi/contracts';
import { savedProduct } from '#features/products/shared/testing.ts';

/** Creates a product for tests, with a variant for each combination of its options. */
export function sampleProduct(
  name: string,
  options: Record<string, string[]>,
  changes: Partial<Product> = {},
): Product {
  const names = Object.keys(options);
  // `changes` is spread last, so it can replace any default, including the generated variants.
  return savedProduct({
    id: name,
    name,
    priceCents: 50_00,
    costCents: null,
    options: names.map((option) => ({ id: option, name: option, values: options[option] ?? [] })),
    variants: combinationsOf(Object.values(options)).map((values) => sampleVariant(names, values)),
    ...changes,
  });
}

function sampleVariant(names: string[], values: string[]): ProductVariant {
  // Without own costs, a variant's suggested cost depends on the product or its lines.
  const own = { sku: null, barcode: null, priceCents: null, costCents: null, minStock: null };
  const name = values.join(' / ');
  const options = Object.fromEntries(names.map((option, at) => [option, values[at] ?? '']));
  return { ...own, id: name, name, options, stock: 0, isActive: true };
}
