import { randomUUID } from 'node:crypto';
import { maxNameLength } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

const mark = ' (cópia)';

/** Copies a product without its stock and its codes, since each code must belong to only one product. */
export function duplicateProduct(db: Db, product: StoredProduct): StoredProduct {
  return products.put(db, {
    ...product,
    id: randomUUID(),
    name: product.name.slice(0, maxNameLength - mark.length) + mark,
    code: null,
    barcode: null,
    stock: 0,
    soldQty: 0,
    options: product.options.map((option) => ({ ...option, id: randomUUID() })),
    variants: product.variants.map((variant) => ({
      ...variant,
      id: randomUUID(),
      sku: null,
      barcode: null,
      stock: 0,
    })),
    createdAt: new Date().toISOString(),
  });
}
