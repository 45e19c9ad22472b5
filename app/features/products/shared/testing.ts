import type { Product, ProductVariant } from '@torvi/contracts';

export function savedVariant(name: string, changes: Partial<ProductVariant> = {}): ProductVariant {
  return {
    id: `id ${name}`,
    name,
    options: { Tamanho: name },
    sku: null,
    barcode: null,
    priceCents: null,
    costCents: null,
    stock: 0,
    minStock: null,
    isActive: true,
    ...changes,
  };
}

export function savedProduct(changes: Partial<Product> = {}): Product {
  return {
    id: '1',
    name: 'Legging',
    priceCents: 89_90,
    promoPriceCents: null,
    costCents: 40_00,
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
    options: [],
    variants: [],
    images: [],
    aiGenerated: false,
    ...changes,
  };
}

/** Returns a saved product with these variants as its sizes. */
export function inSizes(variants: ProductVariant[], changes: Partial<Product> = {}): Product {
  const sizes = { id: 'sizes', name: 'Tamanho', values: variants.map(({ name }) => name) };
  return savedProduct({ options: [sizes], variants, ...changes });
}
