import {
  type Amount,
  amountNamesSize,
  amountsLeft,
  colours,
  distinctions,
  expandAbbreviatedStart,
  type GoodsText,
  goodsDistinguishedByColour,
  groupedBy,
  isSameKind,
  isSameWord,
  materials,
  readGoods,
  readValue,
  sumOf,
} from '@torvi/contracts';
import { checkTimeLimit } from '../../database/timeLimit.ts';
import type { StoredProduct } from '../../products/products.ts';

export interface Likeness {
  product: StoredProduct;
  /** Number of words and amounts that the product's name and the text have in common. */
  shared: number;
  /** Similarity, from 0 to 1. */
  confidence: number;
}

/** Text that a supplier has used for a product. */
interface ProductText {
  product: StoredProduct;
  name: GoodsText;
}

/** Largest number of a product's texts that are compared with an invoice line. */
const maxCompared = 20;

/**
 * Returns the texts of each product that are most similar to an invoice line. A supplier may have used thousands of
 * texts for a product, and `likenessOf` is too slow to compare them all.
 */
export function closestTexts<Text extends ProductText>(
  texts: readonly Text[],
  line: GoodsText,
): readonly Text[] {
  return [...groupedBy(texts, ({ product }) => product)].flatMap(([product, own]) => {
    if (own.length <= maxCompared) return own;
    // Colours and sizes of the variants are left out, because `likenessOf` ignores them.
    const ignored = new Set(partsOf(variantsOf(product)));
    const comparedParts = (text: GoodsText) => partsOf(text).filter((part) => !ignored.has(part));
    const wanted = new Set(comparedParts(line));
    const ranked = own.map((text) => {
      const parts = comparedParts(text.name);
      const shared = parts.filter((part) => wanted.has(part)).length;
      const [missing, extra] = [parts.length - shared, wanted.size - shared];
      // Texts with both missing and extra parts come last, because `likenessOf` rejects most of them.
      return { text, difference: 100 * Math.min(missing, extra) + missing + extra };
    });
    ranked.sort((a, b) => a.difference - b.difference);
    return ranked.slice(0, maxCompared).map(({ text }) => text);
  });
}

const partsOf = ({ words, amounts, letters }: GoodsText) => [
  ...words,
  ...amounts.map(({ value }) => value),
  ...letters,
];

/** Lowest similarity of a match. Below it, two names too often mean different goods. */
const leastConfidence = 0.5;

/**
 * Compares one of a product's names with a text. Null: they mean different goods. This is the case if each has a word
 * that the other lacks, or if only one has a word such as "infantil", which always means another product. Colours and
 * sizes of the product's variants don't count.
 */
export function likenessOf(
  product: StoredProduct,
  name: GoodsText,
  written: GoodsText,
): Likeness | null {
  const text = expandAbbreviatedStart(name, written);
  const variants = variantsOf(product);
  const missing = wordsLeft(name.words, text.words, variants.words);
  const extra = wordsLeft(text.words, name.words, variants.words);
  if (missing.length > 0 && extra.length > 0) return null;
  const isColoured = isWordIn(goodsDistinguishedByColour, name.words[0] ?? '');
  if (
    extra.some((word) => isDistinction(word) || (isColoured && isColour(word))) ||
    missing.some((word) => isDistinction(word) || isColour(word)) ||
    // The text begins with an abbreviation that doesn't stand for the missing first word, so it means something else:
    // "BR ARGOLA" (brinco) isn't an "Anel argola".
    (text.start && missing.includes(name.words[0] ?? ''))
  ) {
    return null;
  }

  // "Fralda G" isn't "FRALDA M", unless the product has variants with such sizes.
  const isOtherLetter = (letter: string) => !text.letters.includes(letter);
  const isLettered = variants.letters.length > 0 || text.letters.length === 0;
  if (!isLettered && name.letters.some(isOtherLetter)) return null;

  const amountsOf = (some: GoodsText) => some.amounts.filter((each) => !isSizeOf(variants, each));
  const [nameAmounts, textAmounts] = [amountsOf(name), amountsOf(text)];
  const lacking = amountsLeft(nameAmounts, textAmounts);
  const others = amountsLeft(textAmounts, nameAmounts);
  if (lacking.length > 0 && extra.length + others.length > 0) return null;

  const different = missing.length + lacking.length;
  const shared = name.words.length + nameAmounts.length - different;
  // A text that begins with another word may mean a part or accessory: "TAMPA AQUARIO 50L" isn't the "Aquário 50L".
  // With three or more words in common, it is the product: "SMARTPHONE GALAXY A15 128GB" is the "Galaxy A15 128GB".
  const isPart = shared < 3 && extra.includes(text.words[0] ?? '');
  if (isPart || different >= shared) return null;
  const confidence = (2 * shared) / (2 * shared + different + sumOf(extra, weightOf));
  return confidence < leastConfidence ? null : { product, shared, confidence };
}

/** Returns the words that neither of two other lists contains. */
const wordsLeft = (words: readonly string[], one: readonly string[], other: readonly string[]) =>
  words.filter((word) => !isWordIn(one, word) && !isWordIn(other, word));
const isWordIn = (words: readonly string[], wanted: string) =>
  words.some((word) => isSameWord(word, wanted));
const isColour = (word: string) => colours.has(word);
const isDistinction = (word: string) =>
  distinctions.has(word) || /^sem(?:acu|alc|fio|gas|glu|lac|perf|sal)/.test(word);

/** Returns how much a word that only the invoice has counts against a match, from 0 to 1. */
function weightOf(word: string): number {
  if (isColour(word)) return 0;
  return isWordIn(materials, word) ? 0.5 : 1;
}

/** Tells whether an amount is a number of pieces, as in "2 peças" or "Kit 3". */
const isCount = ({ value, unit }: Amount) => unit === 'un' || (!unit && /^\d\d?$/.test(value));

/** Tells whether an amount may be a colour code such as "C1", or the width of glasses, such as "52-18". */
const isColourCode = ({ value, unit }: Amount) => !unit && /^(c\d\d?|\d\d?(-\d\d)?)$/.test(value);

/** Tells whether an amount is a size of the product, or looks like one that the product doesn't have yet. */
const isSizeOf = ({ amounts }: GoodsText, amount: Amount) =>
  amounts.some((size) => amountNamesSize(size, amount) || isSameKind(size, amount));

const variantTexts = new WeakMap<StoredProduct, GoodsText>();
/**
 * Returns the parts of all variant names of a product: words such as "Azul", amounts such as "500 ml", and letters such
 * as the size "GG".
 */
function variantsOf(product: StoredProduct): GoodsText {
  const known = variantTexts.get(product);
  if (known) return known;
  const values = new Set(product.variants.flatMap(({ name }) => name.split(' / ')));
  const texts = [...values].map(readValue);
  const text = {
    words: texts.flatMap(({ words }) => words),
    amounts: texts.flatMap(({ amounts }) => amounts),
    letters: texts.flatMap(({ letters }) => letters),
  };
  variantTexts.set(product, text);
  return text;
}

/**
 * Prepares a text that a supplier has used for this product, so that `compareTo` can compare it with other texts of
 * this supplier. Two texts match if they differ only in size, colour or number of pieces, unless the store's name for
 * the product contains these.
 */
export function comparableText(product: StoredProduct, description: string) {
  checkTimeLimit();
  const shopName = readGoods(product.name);
  const hasColour = shopName.words.some(isColour);
  const hasCount = product.variants.length === 0 || shopName.amounts.some(isCount);
  const hasLetter = shopName.letters.length > 0;
  const plain = ({ words, amounts, letters }: GoodsText): GoodsText => ({
    words: words.filter((word) => hasColour || !isColour(word)),
    amounts: amounts.filter(
      (amount) => hasCount || !(amount.unit === 'un' || isColourCode(amount)),
    ),
    letters: hasLetter ? letters : [],
  });
  const name = plain(readGoods(description));
  const compareTo = (other: GoodsText): Likeness | null => {
    const text = plain(other);
    const there = likenessOf(product, name, text);
    const back = there?.confidence === 1 ? likenessOf(product, text, name) : null;
    return back?.confidence === 1 ? there : null;
  };
  return { product, name, compareTo };
}
