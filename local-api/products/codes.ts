import { codeKey } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { codesOf, products, type StoredProduct } from './products.ts';

/**
 * Returns null for placeholders such as "SEM GTIN" or "0000000000000", which spreadsheets have for products without a
 * barcode.
 */
export const realBarcode = (barcode: string | null | undefined) =>
  /[1-9]/.test(barcode ?? '') ? barcode : null;

/** Index of products by all their codes and barcodes, including those of variants. */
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
