import { randomUUID } from 'node:crypto';
import {
  normalizeSearch,
  type OutputOf,
  type ProductImportResult,
  type productImportSchema,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { addCategory, categories } from './categories.ts';
import { indexCodes } from './codes.ts';
import { barcodesOf, ownCodesOf, plainProduct, products, type StoredProduct } from './products.ts';
import { moveStock } from './stock.ts';

type Import = OutputOf<typeof productImportSchema>;

/**
 * Registers the rows of a spreadsheet. Goods that the shop has already are skipped, so that a file can be
 * sent again after a lost connection.
 */
export function importProducts(call: Call<Import>): ProductImportResult {
  const { db, storeId } = call;
  const { userId } = call.member;
  const codes = indexCodes(db, storeId, ownCodesOf);
  const barcodes = indexCodes(db, storeId, barcodesOf);
  const names = indexCodes(db, storeId, nameKeyOf);
  const categoryIdOf = categoryFinder(call);
  const skipped: ProductImportResult['skipped'] = [];

  for (const [row, sent] of call.body.rows.entries()) {
    const { category, stock, ...fields } = sent;
    // "SEM GTIN" and rows of zeros stand for goods without a barcode.
    const barcode = /[1-9]/.test(fields.barcode ?? '') ? fields.barcode : null;
    const hasCodes = fields.code || barcode;
    // Goods that came without a code may have been given one since.
    const known = hasCodes
      ? (codes.find(fields.code) ?? barcodes.find(barcode))
      : names.find(normalizeSearch(fields.name));
    if (known) {
      skipped.push({ row, reason: `Já cadastrado como “${known.name}”` });
      continue;
    }
    const product = products.put(db, {
      ...plainProduct,
      ...fields,
      costCents: fields.costCents ?? null,
      barcode,
      id: randomUUID(),
      companyId: storeId,
      categoryId: category && categoryIdOf(category),
      // Otherwise nobody would see the balance.
      manageStock: stock != null,
      createdAt: new Date().toISOString(),
    });
    codes.add(product, ownCodesOf(product));
    barcodes.add(product, barcodesOf(product));
    names.add(product, nameKeyOf(product));
    if (stock) {
      moveStock(call, { productId: product.id, type: 'initial', quantity: stock, userId });
    }
  }
  return { created: call.body.rows.length - skipped.length, skipped };
}

const nameKeyOf = ({ name }: StoredProduct) => [normalizeSearch(name)];

/** Categories are found whatever their accents and case; a missing one is added. */
function categoryFinder({ db, storeId }: Call): (name: string) => string {
  const ids = new Map(
    categories.find(db, { companyId: storeId }).map(({ id, name }) => [normalizeSearch(name), id]),
  );
  return (name) => {
    const key = normalizeSearch(name);
    const id = ids.get(key) ?? addCategory(db, storeId, name).id;
    ids.set(key, id);
    return id;
  };
}
