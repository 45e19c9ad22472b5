import { codeKey, findVariant, groupedBy, type ProductVariant, readGoods } from '@torvi/contracts';
import { checkTimeLimit } from '../../database/timeLimit.ts';
import { barcodesOf, type StoredProduct } from '../../products/products.ts';
import { nameFinder } from './findByName.ts';
import { closestTexts, comparableText, type Likeness, likenessOf } from './likeness.ts';
import { isSameText, withoutBatch } from './lineText.ts';
import type { InvoiceItem } from './readInvoice.ts';

/** Product or variant that a line of an invoice means. */
export interface Goods {
  product: StoredProduct;
  /** Null: the product has no variants, or the invoice doesn't tell which one it is. */
  variantId: string | null;
}

export interface FoundGoods extends Goods {
  by: 'barcode' | 'supplier_code' | 'name';
  /** Certainty of the match, from 0 to 1. */
  confidence: number;
}

/** Line of an earlier invoice, with the product that the store linked it to. */
export interface LearntLine extends Goods {
  purchaseId: string;
  description: string;
}

/**
 * Finds the product of each invoice line: by barcode, then by earlier lines with the supplier's code, then by name.
 * Null: no product was found. `learnt`: earlier lines for each code, latest first.
 */
export function findGoods(
  items: readonly InvoiceItem[],
  products: readonly StoredProduct[],
  learnt: ReadonlyMap<string, readonly LearntLine[]>,
): (FoundGoods | null)[] {
  const byBarcode = indexBarcodes(products);
  const findByName = nameFinder(products, namesOf([...learnt.values()].flat()));
  const guess = (item: InvoiceItem): FoundGoods | null => {
    checkTimeLimit();
    const { supplierCode } = item;
    const text = readGoods(item.description);
    const found = (goods: Goods, by: FoundGoods['by'], confidence = 1): FoundGoods => ({
      product: goods.product,
      variantId: findVariant(goods.product, text, variantOf(goods, item))?.id ?? null,
      by,
      confidence,
    });

    const barcodes = barcodesIn(item);
    const scanned = barcodes.map((barcode) => byBarcode.get(barcode)).find(Boolean);
    if (scanned) {
      // Some manufacturers print the same barcode on all sizes.
      const isShared = items.some(
        (other) => other !== item && barcodesIn(other).some((each) => barcodes.includes(each)),
      );
      return found(isShared ? { ...scanned, variantId: null } : scanned, 'barcode');
    }

    const lines = learnt.get(supplierCode ?? '') ?? [];
    const same = lines.filter((line) => isSameText(line, item));
    const alike = items.filter(
      (other) => other.supplierCode === supplierCode && isSameText(other, item),
    );
    const known = goodsOfText(same, alike.length === 1);
    if (known) return found(known, 'supplier_code');

    const near = goodsOfCode(lines, item);
    const named = findByName(text);
    if (near && (!named || near.product === named.product || near.confidence >= named.confidence)) {
      return found({ ...near, variantId: null }, 'supplier_code', near.confidence);
    }
    // Small suppliers reuse their codes. If the name clearly points to another product than the code, neither is
    // chosen.
    return named && !near ? found({ ...named, variantId: null }, 'name', named.confidence) : null;
  };

  const guesses = items.map((item) => ({ item, goods: guess(item) }));
  // Two different articles on one invoice can't be the same product, so only the more similar one is linked.
  const isOutdone = (item: InvoiceItem, { product, confidence }: FoundGoods) => {
    const { compareTo } = comparableText(product, item.description);
    return guesses.some(
      ({ item: other, goods: rival }) =>
        rival?.product === product &&
        (other.supplierCode !== item.supplierCode || !isSameText(other, item)) &&
        rival.confidence >= confidence &&
        !compareTo(readGoods(other.description)),
    );
  };
  return guesses.map(({ item, goods }) =>
    goods?.by === 'name' && isOutdone(item, goods) ? null : goods,
  );
}

/** Returns the names that the supplier has used for each product, by product id. */
function namesOf(lines: readonly LearntLine[]): ReadonlyMap<string, ReadonlySet<string>> {
  const byProduct = groupedBy(lines, ({ product }) => product.id);
  return new Map(
    [...byProduct].map(([id, own]) => [id, new Set(own.map(({ description }) => description))]),
  );
}

/**
 * Returns the variant that the line was linked to before. Undefined: no variant, or the note below the line names
 * another variant.
 */
function variantOf({ product, variantId }: Goods, { note }: InvoiceItem) {
  const known = product.variants.find(({ id }) => id === variantId);
  if (!known || !note) return known;
  // "38/2 39/3" means two pairs of size 38 and three of size 39.
  const noted = readGoods(note.replace(/(?<=\d)[/-](?=\d)/g, ' '));
  const isNoted = (variant: ProductVariant) =>
    findVariant({ ...product, variants: [variant] }, noted, known) === variant;
  return product.variants.some((each) => each !== known && isNoted(each)) ? undefined : known;
}

/**
 * Returns the product that earlier lines with the same code and text were linked to. Suppliers often use one code and
 * text for all sizes. So the variant is returned only if several invoices had a single such line, always for this
 * variant.
 *
 * `isAlone`: the new invoice has a single such line, too.
 */
function goodsOfText(same: readonly LearntLine[], isAlone: boolean): Goods | undefined {
  const [latest] = same;
  const together = same.filter(({ purchaseId }) => purchaseId === latest?.purchaseId);
  if (together.some(({ product }) => product.id !== latest?.product.id)) return undefined;
  const invoices = new Set(same.map(({ purchaseId }) => purchaseId));
  const isSettled =
    isAlone &&
    same.length > 1 &&
    same.length === invoices.size &&
    same.every(({ variantId }) => variantId === latest?.variantId);
  return latest && { ...latest, variantId: isSettled ? latest.variantId : null };
}

/**
 * Returns the product that earlier lines with the same code and a similar text were linked to. Null: no product, or
 * several products.
 */
function goodsOfCode(lines: readonly LearntLine[], item: InvoiceItem): Likeness | null {
  const text = readGoods(withoutBatch(item.description));
  // Each text only once, because the number of compared texts is limited.
  const texts = [...groupedBy(lines, ({ product }) => product)].flatMap(([product, own]) =>
    [...new Set(own.map(({ description }) => withoutBatch(description)))].map((description) => ({
      product,
      name: readGoods(description),
    })),
  );
  const near = closestTexts(texts, text)
    .flatMap(({ product, name }) => likenessOf(product, name, text) ?? [])
    .sort((a, b) => b.confidence - a.confidence);
  const [best] = near;
  // Some suppliers use one code for everything that they sell.
  return best && near.every(({ product }) => product === best.product) ? best : null;
}

const barcodesIn = ({ pieces, sold }: InvoiceItem) =>
  [pieces?.barcode, sold.barcode].map(codeKey).filter(Boolean);

function indexBarcodes(products: readonly StoredProduct[]): ReadonlyMap<string, Goods | null> {
  const index = new Map<string, Goods | null>();
  for (const product of products) {
    const variantIds = [null, ...product.variants.map(({ id }) => id)];
    for (const [at, barcode] of barcodesOf(product).entries()) {
      const key = codeKey(barcode);
      // A barcode that several products have is ignored.
      if (key)
        index.set(key, index.has(key) ? null : { product, variantId: variantIds[at] ?? null });
    }
  }
  return index;
}
