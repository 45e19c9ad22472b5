import { randomUUID } from 'node:crypto';
import { maxNameLength } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

const mark = ' (cópia)';

/** The copy starts without stock, and without codes: those tell two products apart. */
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
