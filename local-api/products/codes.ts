import type { Db } from '../database/database.ts';
import { products, type StoredProduct } from './products.ts';

/** The products on sale by codes that were typed or scanned. */
export class CodeIndex {
  readonly #products = new Map<string, StoredProduct>();

  add(product: StoredProduct, codes: readonly (string | null)[]) {
    for (const code of codes) if (code) this.#products.set(keyOf(code), product);
  }

  find(code: string | null | undefined): StoredProduct | undefined {
    return code ? this.#products.get(keyOf(code)) : undefined;
  }
}

/** The counter makes no difference between "leg-p" and "LEG-P". */
const keyOf = (code: string) => code.trim().toLowerCase();

/** The shop's own codes, of products and of their variants. */
export function ownCodesOf({ code, variants }: StoredProduct) {
  return [code, ...variants.map(({ sku }) => sku)];
}

export function barcodesOf({ barcode, variants }: StoredProduct) {
  return [barcode, ...variants.map((variant) => variant.barcode)];
}

export function indexCodes(
  db: Db,
  storeId: string,
  codesOf: (product: StoredProduct) => readonly (string | null)[],
): CodeIndex {
  const index = new CodeIndex();
  for (const product of products.ofStore(db, storeId)) {
    if (product.deletedAt === null) index.add(product, codesOf(product));
  }
  return index;
}
