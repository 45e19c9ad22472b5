import { codeKey, findVariant, groupedBy, type ProductVariant, readGoods } from '@torvi/contracts';
import { barcodesOf, type StoredProduct } from '../../products/products.ts';
import { nameFinder } from './findByName.ts';
import { articleOf, type Likeness, likenessOf } from './likeness.ts';
import { isSameText, withoutBatch } from './lineText.ts';
import type { InvoiceItem } from './readInvoice.ts';

/** The shop's own goods behind a line of an invoice. */
export interface Goods {
  product: StoredProduct;
  /** None when the product has no variants, or when the invoice doesn't tell which one it is. */
  variantId: string | null;
}

export interface FoundGoods extends Goods {
  by: 'barcode' | 'supplier_code' | 'name';
  /** 0 to 1. */
  confidence: number;
}

/** A line of an earlier invoice, and what the shop took it for. */
export interface LearntLine extends Goods {
  purchaseId: string;
  description: string;
}

/**
 * The goods of each line, by barcode, then by what the supplier's code stood for before, then by their name. `learnt`
 * has the earlier lines of each code, the latest first.
 */
export function findGoods(
  items: readonly InvoiceItem[],
  products: readonly StoredProduct[],
  learnt: ReadonlyMap<string, readonly LearntLine[]>,
): (FoundGoods | null)[] {
  const byBarcode = indexBarcodes(products);
  const findByName = nameFinder(products, namesOf([...learnt.values()].flat()));
  const guess = (item: InvoiceItem): FoundGoods | null => {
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
      // Some makers print one barcode on all sizes.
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
    // Small suppliers give a code to other goods. Where a name tells more than it does, nobody knows.
    return named && !near ? found({ ...named, variantId: null }, 'name', named.confidence) : null;
  };

  const guesses = items.map((item) => ({ item, goods: guess(item) }));
  // Two articles of one invoice are not the same product: the one that is more like it may be.
  const isOutdone = (item: InvoiceItem, { product, confidence }: FoundGoods) =>
    guesses.some(
      ({ item: other, goods: rival }) =>
        rival?.product === product &&
        (other.supplierCode !== item.supplierCode || !isSameText(other, item)) &&
        rival.confidence >= confidence &&
        !articleOf(product, item.description).compareTo(readGoods(other.description)),
    );
  return guesses.map(({ item, goods }) =>
    goods?.by === 'name' && isOutdone(item, goods) ? null : goods,
  );
}

/** What a supplier has called each product. */
function namesOf(lines: readonly LearntLine[]): ReadonlyMap<string, ReadonlySet<string>> {
  const byProduct = groupedBy(lines, ({ product }) => product.id);
  return new Map(
    [...byProduct].map(([id, own]) => [id, new Set(own.map(({ description }) => description))]),
  );
}

/** The variant that a code stands for, unless the supplier names another one below the line. */
function variantOf({ product, variantId }: Goods, { note }: InvoiceItem) {
  const known = product.variants.find(({ id }) => id === variantId);
  // "38/2 39/3" are two pairs of one size, and three of the other.
  const noted = readGoods(note?.replace(/(?<=\d)[/-](?=\d)/g, ' ') ?? '');
  const isNoted = (variant: ProductVariant) =>
    findVariant({ ...product, variants: [variant] }, noted, known) === variant;
  return product.variants.some((each) => each !== known && isNoted(each)) ? undefined : known;
}

/**
 * What lines of the same code and text stood for. Makers often have one of these for all sizes: it is a size's own
 * when it came alone on several invoices, and was taken for the same one each time.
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

/** Goods whose code came with a text like this one. */
function goodsOfCode(lines: readonly LearntLine[], item: InvoiceItem): Likeness | null {
  const read = (description: string) => readGoods(withoutBatch(description));
  const text = read(item.description);
  const near = lines
    .flatMap(({ product, description }) => likenessOf(product, read(description), text) ?? [])
    .sort((a, b) => b.confidence - a.confidence);
  const [best] = near;
  // Some codes stand for whatever a supplier sells.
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
      // A code that stands for several goods tells nothing.
      if (key)
        index.set(key, index.has(key) ? null : { product, variantId: variantIds[at] ?? null });
    }
  }
  return index;
}
