import { distinctions, groupedBy, isSameWord, readGoods, withoutBatch } from '@torvi/contracts';
import type { StoredProduct } from '../../products/products.ts';

/** What of a description names the goods. */
export type TextOf = (description: string) => string;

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
  if (!mark) return withoutBatch;
  const names = products.map(({ name }) => readGoods(name).words);
  const isIn = (words: readonly string[], word = '') =>
    words.some((other) => isSameWord(word, other));
  const [markWord] = readGoods(mark).words;
  const heads = names.flatMap(([head]) => head ?? []);
  const named = marked.filter((text) => isIn(heads, readGoods(text.slice(mark.length)).words[0]));
  const isWord = isIn([...names.flat(), ...distinctions], markWord);
  if (named.length < 3 || isWord) return withoutBatch;
  return (text) => withoutBatch(text.startsWith(mark) ? text.slice(mark.length) : text);
}

interface Described {
  description: string;
}

/** Also where the goods come from another lot. */
export const isSameText = (one: Described, other: Described) =>
  one.description === other.description ||
  withoutBatch(one.description) === withoutBatch(other.description);
