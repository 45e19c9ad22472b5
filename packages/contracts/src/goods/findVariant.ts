import {
  amountsLeft,
  areAlike,
  type GoodsText,
  isSameWord,
  isSizeNamed,
  readGoods,
  readValue,
} from './goodsText.ts';
import { colours, models } from './tradeWords.ts';

/**
 * The one variant whose size, colour and the like a supplier's text names. What the text leaves out is as in `known`,
 * if that is told.
 */
export function findVariant<Variant extends { name: string }>(
  { name, variants }: { name: string; variants: readonly Variant[] },
  text: GoodsText,
  known?: Variant,
): Variant | undefined {
  const valuesOf = (variant: Variant | undefined) => variant?.name.split(' / ') ?? [];
  const product = readGoods(name);
  // "Conjunto 3 peças" says nothing of size 3.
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
  // Of an "iPhone 13 Pro" only the "iPhone 13" may be there.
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
  // "13 Pro" names "13", too.
  const exact = named.filter((one) => !named.some((other) => other !== one && isNamed(one, other)));
  if (exact.length > 0) return exact.length === 1 ? exact[0] : undefined;
  if (values.length === 1 && values[0]?.words.includes('unico')) return values[0];
  const isOther = values.some((value) => isOfSameKind(value, text));
  return isOther ? undefined : values.find(({ value }) => value === known);
}

/** Whether the text says all of the value. For "Galaxy A54", "A54" will do. */
function isNamed(value: GoodsText, text: GoodsText): boolean {
  const hasModel = value.amounts.some((amount) => /^[a-z]/.test(amount.value));
  const words = value.words.filter((word) => !hasModel || models.has(word));
  return (
    words.length + value.amounts.length + value.letters.length > 0 &&
    words.every((word) => text.words.some((other) => isSameWord(other, word))) &&
    value.amounts.every((size) => text.amounts.some((amount) => isSizeNamed(size, amount))) &&
    value.letters.every((letter) => text.letters.includes(letter))
  );
}

/** Whether the text names a size where the value is one, or a colour. */
const isOfSameKind = (value: GoodsText, text: GoodsText): boolean =>
  (value.letters.length > 0 && text.letters.length > 0) ||
  value.amounts.some((size) => text.amounts.some((amount) => areAlike(size, amount))) ||
  [value, text].every(({ words }) => words.some((word) => colours.has(word)));
