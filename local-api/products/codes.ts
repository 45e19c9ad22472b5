import { codeKey } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { codesOf, products, type StoredProduct } from './products.ts';

/** "SEM GTIN" and rows of zeros stand for goods without a barcode. */
export const realBarcode = (barcode: string | null | undefined) =>
  /[1-9]/.test(barcode ?? '') ? barcode : null;

/** The products on sale by codes that were typed or scanned. */
class CodeIndex {
  readonly #products = new Map<string, StoredProduct>();

  add(product: StoredProduct) {
    for (const code of codesOf(product)) if (code) this.#products.set(codeKey(code), product);
  }

  find(code: string | null | undefined): StoredProduct | undefined {
    return code ? this.#products.get(codeKey(code)) : undefined;
  }
}

export function indexCodes(db: Db, storeId: string): CodeIndex {
  const index = new CodeIndex();
  for (const product of products.find(db, { companyId: storeId, isListed: true })) {
    index.add(product);
  }
  return index;
}
