import { normalizeSearch } from '../format/text.ts';

/** Sizes from the smallest; names on one line are the same size. What fits everybody comes last. */
const sizesInOrder = [
  'RN',
  'PPP XXS',
  'PP XS',
  'P S PEQUENO PEQUENA',
  'M MEDIO MEDIA',
  'G L GRANDE',
  'GG XL',
  'XG XXL',
  'XGG XXXL',
  'EG',
  'EGG',
  'EXG',
  'EXGG',
  'G1',
  'G2',
  'G3',
  'G4',
  'G5',
  'U UN UNICO UNICA TU',
];

const places = new Map(
  sizesInOrder.flatMap((names, place) =>
    names.split(' ').map((name) => [name.toLowerCase(), place] as const),
  ),
);

/** "Tam. GG" → "gg". */
const sizeKey = (value: string) => normalizeSearch(value).replace(/^(tamanho|tam\.?) /, '');

/** The place of "M" among the sizes that have names, or -1. */
export const placeOfSize = (value: string) => places.get(sizeKey(value)) ?? -1;

/** "38", "7,5", "35/36", "10x15", and the ages of children, in years: "4 anos", "6M". */
const numbered = /^(\d+(?:[,.]\d+)?)(?: ?[/x-] ?\d+)?(?: ?(?:a|anos?|(m|mes|meses)))?$/;

function rankOf(value: string): number {
  const place = placeOfSize(value);
  if (place >= 0) return place;
  const [, number, isInMonths] = numbered.exec(sizeKey(value)) ?? [];
  if (!number) return Number.MAX_VALUE;
  return sizesInOrder.length + Number(number.replace(',', '.')) / (isInMonths ? 12 : 1);
}

/** Sizes with names from the smallest, then those in numbers. Any others stay in the order of the shop. */
export const compareSizes = (a: string, b: string): number => rankOf(a) - rankOf(b);

/** "GG", "38", "35/36" or "4 anos". */
export const isSize = (value: string) =>
  placeOfSize(value) >= 0 || /^\d\d(\/\d\d)?$|^\d\d? ?(anos?|mes|meses)$/.test(sizeKey(value));

export const isColorOption = (name: string) =>
  /^(cor(es)?|to(m|ns)|tonalidade|estampa)\b/.test(normalizeSearch(name));

/**
 * "Tamanho", "Numeração" and the "Idade" of children's clothes, or an option most of whose values are sizes. Colours
 * and amounts may have numbers too.
 */
export function isSizeOption(name: string, values: readonly string[]): boolean {
  const text = normalizeSearch(name);
  if (/^(tam\b|numer|idade|size$)|tamanho/.test(text)) return true;
  if (isColorOption(name) || /^(quant|qtde?\b|unidades|voltagem|letra)/.test(text)) return false;
  return values.length > 0 && values.filter(isSize).length / values.length >= 0.6;
}
