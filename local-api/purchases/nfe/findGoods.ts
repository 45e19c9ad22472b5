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

/** A line of an earlier invoice, and what the shop took it for. */
export interface LearntLine extends Goods {
  purchaseId: string;
  description: string;
}

/** Names that share less than this are of different goods too often. */
const leastConfidence = 0.6;

/**
 * Finds goods by barcode, then by what the supplier's code stood for before, then by their name. `learnt` has the
 * earlier lines of each code, the latest first; `items` is the whole invoice.
 */
export function goodsFinder(
  products: readonly StoredProduct[],
  learnt: ReadonlyMap<string, readonly LearntLine[]>,
): (item: InvoiceItem, items: readonly InvoiceItem[]) => FoundGoods | null {
  const byBarcode = indexBarcodes(products);
  const findByName = nameFinder(products, [...learnt.values()].flat());
  return ({ pieces, sold, supplierCode, description }, items) => {
    const barcodes = [pieces?.barcode, sold.barcode].map(barcodeKey);
    const scanned = barcodes.map((barcode) => byBarcode.get(barcode)).find(Boolean);
    if (scanned) return { ...withNamedVariant(scanned, description), by: 'barcode', confidence: 1 };

    const lines = learnt.get(supplierCode ?? '') ?? [];
    const same = lines.filter((line) => line.description === description);
    const alike = items.filter(
      (item) => item.supplierCode === supplierCode && item.description === description,
    );
    const known = goodsOfText(same, alike.length === 1);
    if (known) {
      return { ...withNamedVariant(known, description), by: 'supplier_code', confidence: 1 };
    }
    const near = goodsOfCode(lines, description);
    const named = findByName(description);
    if (!near || !named || near.product.id === named.product.id) return near ?? named;
    // Small suppliers give a code to other goods. Where a name tells more than it does, nobody knows.
    return near.confidence >= named.confidence ? near : null;
  };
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
function goodsOfCode(lines: readonly LearntLine[], text: string): FoundGoods | null {
  const near = lines
    .flatMap(({ product, description }) =>
      compared({ product, words: wordsOf(description), numbers: numbersIn(description) }, text),
    )
    .filter(({ confidence }) => confidence >= leastConfidence)
    .sort((a, b) => b.confidence - a.confidence);
  const [best] = near;
  // Some codes stand for whatever a supplier sells.
  if (!best || near.some(({ product }) => product.id !== best.product.id)) return null;
  return { ...best, variantId: variantIn(best.product, text), by: 'supplier_code' };
}

const withNamedVariant = ({ product, variantId }: Goods, text: string): Goods => ({
  product,
  variantId: variantId ?? variantIn(product, text),
});

/** Each has a number that the other lacks: "Scarpin 7120" and "SCARPIN 7125", "Parafuso 5 mm" and "6 mm". */
const isOther = (one: readonly string[], other: readonly string[]) =>
  one.some((number) => !other.includes(number)) && other.some((number) => !one.includes(number));

/** Without those of a mixture, such as "100% algodão". */
const numbersIn = (text: string): string[] => text.match(/\d+(?![\d%])/g) ?? [];

/** Numbers that are no size. */
const modelsIn = (text: string) => numbersIn(text).filter((number) => number.length > 2);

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
 * "P / Branco". A shop has far fewer words than names, so each word finds its products at once. The model numbers
 * that a product came with are its own, also where the shop's name for it has none.
 */
function nameFinder(
  products: readonly StoredProduct[],
  learnt: readonly LearntLine[],
): (text: string) => FoundGoods | null {
  const learntOf = groupedBy(learnt, ({ product }) => product.id);
  const names = products.map((product) => {
    const models = (learntOf.get(product.id) ?? []).flatMap((line) => modelsIn(line.description));
    const numbers = [...numbersIn(product.name), ...models];
    return { product, words: wordsOf(product.name), numbers };
  });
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
      .map(([name, count]) => ({ ...name, confidence: likeness(count, name.words, words) }))
      .sort((a, b) => b.confidence - a.confidence)
      .slice(0, 20)
      .flatMap((near) => compared(near, text))
      .sort((a, b) => b.confidence - a.confidence);
    // Two that are equally near are a guess.
    const isClear = best && best.confidence !== next?.confidence;
    if (!isClear || best.confidence < leastConfidence) return null;
    return { ...best, variantId: variantIn(best.product, text) };
  };
}

interface NamedProduct {
  product: StoredProduct;
  words: readonly string[];
  numbers: readonly string[];
}

/** How like the text a product is. Colour and size make no two products alike, and numbers tell them apart. */
function compared({ product, words: name, numbers }: NamedProduct, text: string): FoundGoods[] {
  const variants = product.variants.map((variant) => variant.name).join(' ');
  const sizes = numbersIn(variants);
  const withoutSizes = (list: readonly string[]) => list.filter((each) => !sizes.includes(each));
  if (isOther(withoutSizes(numbers), withoutSizes(numbersIn(text)))) return [];
  const isIn = (list: readonly string[]) => (word: string) =>
    list.some((other) => isSameWord(word, other));
  const isOfVariant = isIn(wordsOf(variants));
  const words = wordsOf(text).filter((word) => isIn(name)(word) || !isOfVariant(word));
  const confidence = likeness(name.filter(isIn(words)).length, name, words);
  return [{ product, variantId: null, by: 'name', confidence }];
}

/** The one variant whose words all stand in the text. */
function variantIn({ variants }: StoredProduct, text: string): string | null {
  const words = wordsOf(text);
  const isInText = (word: string) => words.some((other) => isSameWord(word, other));
  const named = variants.filter(({ name }) => {
    const own = wordsOf(name);
    return own.length > 0 && own.every(isInText);
  });
  return named.length === 1 ? (named[0]?.id ?? null) : null;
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
