import { groupedBy, normalizeSearch } from '@torvi/contracts';
import { barcodesOf, type StoredProduct } from '../../products/products.ts';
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

/** Names that share less than this are of different goods too often. */
const leastConfidence = 0.6;

/** Finds goods by barcode, then by what the supplier's code stood for last time, then by their name. */
export function goodsFinder(
  products: readonly StoredProduct[],
  bySupplierCode: ReadonlyMap<string, Goods>,
): (item: InvoiceItem) => FoundGoods | null {
  const byBarcode = indexBarcodes(products);
  const findByName = nameFinder(products);
  return ({ pieces, sold, supplierCode, description }) => {
    const barcodes = [pieces?.barcode, sold.barcode].map(barcodeKey);
    const scanned = barcodes.map((barcode) => byBarcode.get(barcode)).find(Boolean);
    if (scanned) return { ...scanned, by: 'barcode', confidence: 1 };
    const learnt = bySupplierCode.get(supplierCode ?? '');
    if (learnt) return { ...learnt, by: 'supplier_code', confidence: 1 };
    return findByName(description);
  };
}

/** Boxes write the same code with zeros in front. */
const barcodeKey = (barcode: string | null | undefined) =>
  (barcode ?? '').trim().replace(/^0+/, '');

function indexBarcodes(products: readonly StoredProduct[]): ReadonlyMap<string, Goods | null> {
  const index = new Map<string, Goods | null>();
  for (const product of products) {
    const variantIds = [null, ...product.variants.map(({ id }) => id)];
    for (const [at, barcode] of barcodesOf(product).entries()) {
      const key = barcodeKey(barcode);
      // A code that stands for several goods tells nothing.
      if (key)
        index.set(key, index.has(key) ? null : { product, variantId: variantIds[at] ?? null });
    }
  }
  return index;
}

/**
 * Compares words, since invoices shorten and reorder them: "CAM BASICA BRANCA P" is "Camiseta básica" in
 * "P / Branco". A shop has far fewer words than names, so each word finds its products at once.
 */
function nameFinder(products: readonly StoredProduct[]): (text: string) => FoundGoods | null {
  const names = products.map((product) => ({ product, words: wordsOf(product.name) }));
  const uses = names.flatMap((name) => name.words.map((word) => ({ word, name })));
  const byWord = groupedBy(uses, ({ word }) => word);
  const byStem = groupedBy([...byWord.keys()], stemOf);

  return (text) => {
    const words = wordsOf(text);
    const known = words.flatMap((word) =>
      (byStem.get(stemOf(word)) ?? []).filter((other) => isSameWord(word, other)),
    );
    const shared = new Map<(typeof names)[number], number>();
    for (const word of new Set(known)) {
      for (const { name } of byWord.get(word) ?? []) shared.set(name, (shared.get(name) ?? 0) + 1);
    }
    const most = Math.max(...new Set(shared.values()));
    const [best, next] = [...shared]
      .filter(([, count]) => count >= most - 1)
      .map(([name, count]) => ({ ...name, likeness: likeness(count, name.words, words) }))
      .sort((a, b) => b.likeness - a.likeness)
      .slice(0, 10)
      .map((near) => withVariant(near, words))
      .sort((a, b) => b.confidence - a.confidence);
    // Two that are equally near are a guess.
    const isClear = best && best.confidence !== next?.confidence;
    return isClear && best.confidence >= leastConfidence ? best : null;
  };
}

interface NearProduct {
  product: StoredProduct;
  words: readonly string[];
  likeness: number;
}

/** The one variant whose words all stand in the text, and how like the text the product is with them. */
function withVariant({ product, ...name }: NearProduct, words: readonly string[]): FoundGoods {
  const isInText = (word: string) => words.some((other) => isSameWord(word, other));
  const [variant, another] = product.variants
    .map(({ id, name }) => ({ id, words: wordsOf(name) }))
    .filter((each) => each.words.length > 0 && each.words.every(isInText));
  if (!variant || another) {
    return { product, variantId: null, by: 'name', confidence: name.likeness };
  }
  const all = [...new Set([...name.words, ...variant.words])];
  const confidence = likeness(all.filter(isInText).length, all, words);
  return { product, variantId: variant.id, by: 'name', confidence };
}

const fillers = new Set('a as com da das de do dos e em o os para sem un'.split(' '));

function wordsOf(text: string): string[] {
  const words = normalizeSearch(text).match(/[a-z\d]+/g) ?? [];
  return [...new Set(words.filter((word) => !fillers.has(word)))];
}

const stemOf = (word: string) => word.slice(0, 3);

/** "cam" is short for "camiseta", and "branca" is "branco". Sizes and numbers have to be the same. */
function isSameWord(one: string, other: string): boolean {
  if (one === other) return true;
  const length = Math.min(one.length, other.length);
  if (length < 3 || /\d/.test(one + other)) return false;
  const shared = one.length === other.length ? Math.max(3, length - 1) : length;
  return one.slice(0, shared) === other.slice(0, shared);
}

/** 1 when all words are shared, 0 when none is. */
const likeness = (shared: number, one: readonly string[], other: readonly string[]) =>
  Math.min(1, (2 * shared) / (one.length + other.length));
