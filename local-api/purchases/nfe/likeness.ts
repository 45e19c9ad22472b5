import {
  type Amount,
  amountsLeft,
  areAlike,
  colours,
  distinctions,
  expandAbbreviatedStart,
  type GoodsText,
  goodsDistinguishedByColour,
  isSameWord,
  isSizeNamed,
  materials,
  readGoods,
  readValue,
  sumOf,
} from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';

export interface Likeness {
  product: StoredProduct;
  /** How many words and numbers the two have in common. */
  shared: number;
  /** 0 to 1. */
  confidence: number;
}

/** Names that share less than this are of different goods too often. */
const leastConfidence = 0.5;

/**
 * How like a text one of a product's names is, or null where they are two things: when each says something that the
 * other doesn't, or when one has a word that always makes another article. Colours and sizes that the product comes
 * in make no difference.
 */
export function likenessOf(
  product: StoredProduct,
  name: GoodsText,
  written: GoodsText,
): Likeness | null {
  const text = expandAbbreviatedStart(name, written);
  const variants = variantsOf(product);
  const missing = name.words.filter((word) => !isWordIn([...text.words, ...variants.words], word));
  const extra = text.words.filter((word) => !isWordIn([...name.words, ...variants.words], word));
  if (missing.length > 0 && extra.length > 0) return null;
  const isColoured = isWordIn(goodsDistinguishedByColour, name.words[0] ?? '');
  if (
    extra.some((word) => isDistinction(word) || (isColoured && isColour(word))) ||
    missing.some((word) => isDistinction(word) || isColour(word)) ||
    // "BR" may have been the missing "brinco".
    (text.start && missing.includes(name.words[0] ?? ''))
  ) {
    return null;
  }

  // "Fralda G" is no "FRALDA M", unless the product comes in both.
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
  // "TAMPA AQUARIO 50L" is no aquarium, but "SMARTPHONE GALAXY A15 128GB" is the "Galaxy A15 128GB".
  const isPart = shared < 3 && extra.includes(text.words[0] ?? '');
  if (isPart || different >= shared) return null;
  const confidence = (2 * shared) / (2 * shared + different + sumOf(extra, weightOf));
  return confidence < leastConfidence ? null : { product, shared, confidence };
}

const isWordIn = (words: readonly string[], wanted: string) =>
  words.some((word) => isSameWord(word, wanted));
const isColour = (word: string) => colours.has(word);
const isDistinction = (word: string) =>
  distinctions.has(word) || /^sem(?:acu|alc|fio|gas|glu|lac|perf|sal)/.test(word);

/** How much a word that only the invoice has speaks for another article. */
function weightOf(word: string): number {
  if (isColour(word)) return 0;
  return isWordIn(materials, word) ? 0.5 : 1;
}

/** "2 peças" or "Kit 3". */
const isCount = ({ value, unit }: Amount) => unit === 'un' || (!unit && /^\d\d?$/.test(value));

/** "C1", or how wide the glasses are that have this colour: "52-18". */
const isColourCode = ({ value, unit }: Amount) => !unit && /^(c\d\d?|\d\d?(-\d\d)?)$/.test(value);

/** Also a size that the product doesn't come in yet. */
const isSizeOf = ({ amounts }: GoodsText, amount: Amount) =>
  amounts.some((size) => isSizeNamed(size, amount) || areAlike(size, amount));

const variantTexts = new WeakMap<StoredProduct, GoodsText>();
/** All that its variants say. */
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
 * Compares texts of one supplier: likeness where they differ at most in what the shop makes no product of its own
 * for. These are sizes, colours, and how many of a size are in a pack.
 */
export function articleOf(product: StoredProduct, description: string) {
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
