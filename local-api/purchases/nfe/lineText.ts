import { distinctions, groupedBy, isSameWord, readGoods, withoutValidity } from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';

/** What of a description names the goods. */
export type TextOf = (description: string) => string;

export const wholeText: TextOf = (description) => description;

/**
 * Some suppliers begin their lines with the same letters, such as those of their own name. What follows these is then
 * what the shop's names begin with, while "TE SOLDAVEL" would be nothing without its "TE".
 */
export function textOfSupplier(
  descriptions: readonly string[],
  products: readonly StoredProduct[],
): TextOf {
  const texts = new Set(descriptions);
  const byStart = groupedBy([...texts], (text) => /^[a-z]{2,3} /i.exec(text)?.[0] ?? '');
  const [mark, marked] = [...byStart].find(([, some]) => 4 * some.length > 3 * texts.size) ?? [
    '',
    [],
  ];
  if (!mark) return wholeText;
  const names = products.map(({ name }) => readGoods(name).words);
  const isIn = (words: readonly string[], word = '') =>
    words.some((other) => isSameWord(word, other));
  const [markWord] = readGoods(mark).words;
  const heads = names.flatMap(([head]) => head ?? []);
  const named = marked.filter((text) => isIn(heads, readGoods(text.slice(mark.length)).words[0]));
  const isWord = isIn([...names.flat(), ...distinctions], markWord);
  if (named.length < 3 || isWord) return wholeText;
  return (text) => (text.startsWith(mark) ? text.slice(mark.length) : text);
}

/** "LOTE 12" */
const lot = /\blotes?\b[.:nº° ]*[a-z\d-]*\d[a-z\d-]*/gi;
/** "LT AB1234" or "L:3321", but "LT 350ML" and "LT 18 LITROS" are tins. */
const shortLot =
  /\b(?:lt\b[.: ]*|l: ?)(?!\d+(?:[.,]\d+)? ?(?:ml|lt?s?|litros?|k?grs?|k?gs?|gramas?|quilos?|mm?|cm|un|pcs?)\b)[a-z]{0,3}\d[a-z\d-]*(?![,/])/gi;
/** Without a date beside it, "LT RAL9005" is a colour and "LT CR2032" a model. */
const plainShortLot = /\blt\b[.: ]*[a-z]?\d{5,}[a-z\d-]*$/gi;
/** Where the text was too long for all of the date: "LT 4471 VAL 10/2". */
const cutValidity =
  /(?<=\b(?:lt|lotes?)\b[.:nº° ]*[a-z]{0,3}\d[a-z\d-]*) val(?:idade)?\b[.: ]*[\d/.-]*$/i;

/** Without the lot and the validity, which are others each time: "LT A1234 VAL 10/27". */
export function withoutBatch(text: string): string {
  const lasting = withoutValidity(text).replace(cutValidity, ' ');
  return lasting
    .replace(lot, ' ')
    .replace(lasting === text ? plainShortLot : shortLot, ' ')
    .replace(/\s+/g, ' ')
    .trim();
}

interface Described {
  description: string;
}

/** Also where the goods come from another lot. For lines of one code: of another, "LT 473 VAL 10/27" may be a tin. */
export const isSameText = (one: Described, other: Described) =>
  one.description === other.description ||
  withoutBatch(one.description) === withoutBatch(other.description);
