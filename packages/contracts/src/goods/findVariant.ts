import {
  amountNamesSize,
  amountsLeft,
  type GoodsText,
  isSameKind,
  isSameWord,
  readGoods,
  readValue,
} from './goodsText.ts';
import { colours, models } from './tradeWords.ts';

/**
 * Finds the variant that a supplier's text describes by its size, colour and other options. If the text doesn't mention
 * an option, such as the colour, the colour of the variant `known` is used. Undefined: no variant matches, or several
 * do.
 */
export function findVariant<Variant extends { name: string }>(
  { name, variants }: { name: string; variants: readonly Variant[] },
  text: GoodsText,
  known?: Variant,
): Variant | undefined {
  const valuesOf = (variant: Variant | undefined) => variant?.name.split(' / ') ?? [];
  const product = readGoods(name);
  // Numbers in the product's own name are ignored, because they aren't sizes: the 3 in "Conjunto 3 peças".
  const said = { ...text, amounts: amountsLeft(text.amounts, product.amounts) };
  const chosen = valuesOf(variants[0]).map((_, place) => {
    const values = new Set(variants.map((variant) => valuesOf(variant)[place] ?? ''));
    return chooseValue(
      [...values].map((value) => ({ value, ...readValue(value) })),
      said,
      valuesOf(known)[place],
    );
  });
  const words = [product, ...chosen].flatMap((each) => each?.words ?? []);
  // If the text names a model that the product doesn't have, no variant matches: "iPhone 13 Pro" isn't "iPhone 13".
  if (text.words.some((word) => models.has(word) && !words.includes(word))) return undefined;
  return variants.find((variant) =>
    valuesOf(variant).every((value, place) => value === chosen[place]?.value),
  );
}

interface Value extends GoodsText {
  value: string;
}

function chooseValue(
  values: readonly Value[],
  text: GoodsText,
  known: string | undefined,
): Value | undefined {
  const named = values.filter((value) => isNamed(value, text));
  // A text with "13 Pro" matches both "13 Pro" and "13". Only the longer value is kept.
  const exact = named.filter((one) => !named.some((other) => other !== one && isNamed(one, other)));
  if (exact.length > 0) return exact.length === 1 ? exact[0] : undefined;
  if (values.length === 1 && values[0]?.words.includes('unico')) return values[0];
  const isOther = values.some((value) => isOfSameKind(value, text));
  return isOther ? undefined : values.find(({ value }) => value === known);
}

/**
 * Tells whether the text contains all words and numbers of the value. For a model such as "Galaxy A54", "A54" is
 * enough.
 */
function isNamed(value: GoodsText, text: GoodsText): boolean {
  const hasModel = value.amounts.some((amount) => /^[a-z]/.test(amount.value));
  const words = value.words.filter((word) => !hasModel || models.has(word));
  return (
    words.length + value.amounts.length + value.letters.length > 0 &&
    words.every((word) => text.words.some((other) => isSameWord(other, word))) &&
    value.amounts.every((size) => text.amounts.some((amount) => amountNamesSize(size, amount))) &&
    value.letters.every((letter) => text.letters.includes(letter))
  );
}

/** Tells whether the value and the text both name a size, or both a colour. */
const isOfSameKind = (value: GoodsText, text: GoodsText): boolean =>
  (value.letters.length > 0 && text.letters.length > 0) ||
  value.amounts.some((size) => text.amounts.some((amount) => isSameKind(size, amount))) ||
  [value, text].every(({ words }) => words.some((word) => colours.has(word)));
