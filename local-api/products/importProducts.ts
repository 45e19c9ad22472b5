import { randomUUID } from 'node:crypto';
import {
  codeKey,
  joinList,
  normalizeSearch,
  type OutputOf,
  type ProductImportResult,
  type productImportSchema,
} from '@torvi/contracts';
import { searchText } from '../database/where.ts';
import { takePromised } from '../orders/promisedPieces.ts';
import type { Call } from '../server/call.ts';
import { addCategory, categories } from './categories.ts';
import { indexCodes, realBarcode } from './codes.ts';
import { enterCosts } from './enterCosts.ts';
import { barcodesOf, ownCodesOf, plainProduct, products, type StoredProduct } from './products.ts';
import { moveStock } from './stock.ts';

type Import = OutputOf<typeof productImportSchema>;

/**
 * Adds products from the rows of a spreadsheet. Rows of known products are skipped, so that the same file can be sent
 * again. But if such a product has no code, stock or cost yet, the missing value is taken from the row.
 */
export function importProducts(call: Call<Import>): ProductImportResult {
  const { db, storeId } = call;
  const { userId } = call.member;
  const codes = indexCodes(db, storeId);
  const namesakesOf = namesakeFinder(call);
  const remember = (product: StoredProduct) => {
    codes.add(product);
    namesakesOf(product.name).set(product.id, namesakeOf(product));
  };
  const categoryIdOf = categoryFinder(call);
  const skipped: ProductImportResult['skipped'] = [];

  for (const [row, sent] of call.body.rows.entries()) {
    const { category, stock, ...fields } = sent;
    const barcode = realBarcode(fields.barcode) ?? null;
    const code = fields.code ?? null;
    const known =
      codes.find(code) ??
      codes.find(barcode) ??
      findByName(namesakesOf(fields.name), code, barcode);
    if (known) {
      // If the product has variants, the row may describe only one of them. Its code and stock then don't apply to the
      // whole product.
      const isWhole = known.variants.length === 0;
      const isFree = (each: string | null) => each !== null && !codes.find(each);
      const takesCodes =
        isWhole && ((!known.code && isFree(code)) || (!known.barcode && isFree(barcode)));
      if (takesCodes) {
        const taken = { code: known.code ?? code, barcode: known.barcode ?? barcode };
        remember(products.change(db, known.id, taken));
      }
      const takesStock =
        isWhole && stock != null && call.can('stock.manage') && startStock(call, known, stock);
      const takesCost =
        call.can('products.view_cost') &&
        !isOfVariant(known, [code, barcode]) &&
        startCost(call, known, fields.costCents);
      const taken = [
        ...(takesCodes ? ['o código'] : []),
        ...(takesStock ? ['o estoque'] : []),
        ...(takesCost ? ['o custo'] : []),
      ];
      const reason = `Já cadastrado como “${known.name}”`;
      skipped.push({
        row,
        reason: taken.length > 0 ? `${reason}, que recebeu ${joinList(taken)}` : reason,
      });
      continue;
    }
    const product = products.put(db, {
      ...plainProduct,
      ...fields,
      costCents: fields.costCents || null,
      barcode,
      id: randomUUID(),
      companyId: storeId,
      categoryId: category && categoryIdOf(category),
      // Without stock control, the imported stock would stay invisible.
      manageStock: stock != null,
      createdAt: new Date().toISOString(),
    });
    remember(product);
    if (stock) {
      moveStock(call, { productId: product.id, type: 'initial', quantity: stock, userId });
    }
  }
  return { created: call.body.rows.length - skipped.length, skipped };
}

/**
 * Switches on stock control for a product, with the stock from the file. Pieces of open orders are subtracted, since
 * the file still includes them. Returns false if stock control was already on.
 */
function startStock({ db, member }: Call, { id }: StoredProduct, stock: number): boolean {
  // Read again, since an earlier row may have switched on stock control.
  const product = products.get(db, id);
  if (!product || product.manageStock) return false;
  products.change(db, id, { manageStock: true });
  const quantity = stock - product.stock;
  if (quantity !== 0) {
    moveStock({ db }, { productId: id, type: 'initial', quantity, userId: member.userId });
  }
  takePromised(db, product, new Date().toISOString());
  return true;
}

/** Saves the cost from the file for a product that has none. Returns whether the cost was saved. */
function startCost({ db }: Call, { id }: StoredProduct, costCents?: number | null): boolean {
  // Read again, since an earlier row may have saved a cost.
  const product = products.get(db, id);
  if (!product || product.costCents !== null || !costCents) return false;
  enterCosts(db, product, { costCents });
  return true;
}

/** Returns whether one of the codes belongs to a single size or colour of the product. */
function isOfVariant({ variants }: StoredProduct, codes: readonly (string | null)[]): boolean {
  const keys = codes.flatMap((code) => (code ? [codeKey(code)] : []));
  const own = variants.flatMap(({ sku, barcode }) => [sku, barcode]);
  return own.some((code) => code && keys.includes(codeKey(code)));
}

interface Namesake {
  product: StoredProduct;
  hasCode: boolean;
  hasBarcode: boolean;
}

const namesakeOf = (product: StoredProduct): Namesake => ({
  product,
  hasCode: ownCodesOf(product).some(Boolean),
  hasBarcode: barcodesOf(product).some(Boolean),
});

/** Products with the same name, by id. */
type Namesakes = Map<string, Namesake>;

/**
 * Returns a function that finds all products with a name. It reads each name only once, since a file may have thousands
 * of rows with the same name. The caller adds new and changed products.
 */
function namesakeFinder({ db, storeId }: Call): (name: string) => Namesakes {
  const found = new Map<string, Namesakes>();
  return (text) => {
    const name = searchText(text);
    const read = () => products.find(db, { companyId: storeId, isListed: true, name });
    const namesakes =
      found.get(name) ?? new Map(read().map((product) => [product.id, namesakeOf(product)]));
    found.set(name, namesakes);
    return namesakes;
  };
}

/**
 * Finds the product of an imported row among those with its name. Runs only if no product has the row's code or
 * barcode. A product with another code or barcode is a different product, even if the names are equal.
 */
function findByName(
  namesakes: Namesakes,
  code: string | null,
  barcode: string | null,
): StoredProduct | undefined {
  for (const { product, hasCode, hasBarcode } of namesakes.values()) {
    if (!(code && hasCode) && !(barcode && hasBarcode)) return product;
  }
  return undefined;
}

/**
 * Returns a function that finds the id of a category by name, ignoring accents and capitals. Missing categories are
 * added.
 */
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
