import type { Db } from '../database/database.ts';
import { codeKey, products, type StoredProduct } from './products.ts';

/** The products on sale by codes that were typed or scanned. */
class CodeIndex {
  readonly #products = new Map<string, StoredProduct>();

  add(product: StoredProduct, codes: readonly (string | null)[]) {
    for (const code of codes) if (code) this.#products.set(codeKey(code), product);
  }

  find(code: string | null | undefined): StoredProduct | undefined {
    return code ? this.#products.get(codeKey(code)) : undefined;
  }
}

export function indexCodes(
  db: Db,
  storeId: string,
  codesOf: (product: StoredProduct) => readonly (string | null)[],
): CodeIndex {
  const index = new CodeIndex();
  for (const product of products.find(db, { companyId: storeId, isListed: true })) {
    index.add(product, codesOf(product));
  }
  return index;
}
