import type { Product, ProductVariant } from '@torvi/contracts';
import { optionCombinations } from '../shared/variantGrid.ts';

/** A product that comes in every combination of the options, each known by its name. For tests. */
export function sampleProduct(
  name: string,
  options: Record<string, string[]>,
  changes: Partial<Product> = {},
): Product {
  const names = Object.keys(options);
  const combinations = names.length > 0 ? optionCombinations(Object.values(options)) : [];
  return {
    id: name,
    name,
    priceCents: 50_00,
    promoPriceCents: null,
    costCents: null,
    lastCostCents: null,
    description: null,
    categoryId: null,
    categoryName: null,
    code: null,
    barcode: null,
    unit: 'un',
    isFeatured: false,
    showInCatalog: true,
    tags: [],
    manageStock: true,
    stock: 0,
    minStock: null,
    weightGrams: null,
    lengthCm: null,
    widthCm: null,
    heightCm: null,
    supplierId: null,
    supplierName: null,
    thumbUrl: null,
    options: names.map((option) => ({ id: option, name: option, values: options[option] ?? [] })),
    variants: combinations.map((values) => sampleVariant(names, values)),
    images: [],
    aiGenerated: false,
    ...changes,
  };
}

function sampleVariant(names: string[], values: string[]): ProductVariant {
  const own = { sku: null, barcode: null, priceCents: null, costCents: null, minStock: null };
  const name = values.join(' / ');
  const options = Object.fromEntries(names.map((option, at) => [option, values[at] ?? '']));
  return { ...own, id: name, name, options, stock: 0, isActive: true };
}
