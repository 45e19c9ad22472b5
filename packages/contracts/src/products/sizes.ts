import { normalizeSearch } from '../format/text.ts';

/** Sizes from small to large, with "one size" last. Names on the same line mean the same size. */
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

/** Normalizes a size for comparison: "Tam. GG" becomes "gg". */
const sizeKey = (value: string) => normalizeSearch(value).replace(/^(tamanho|tam\.?) /, '');

/** Returns the position of a named size, such as "M", from small to large. -1: not a named size. */
export const placeOfSize = (value: string) => places.get(sizeKey(value)) ?? -1;

/** Matches sizes in numbers: "38", "7,5", "35/36", "10x15". Also children's ages in years or months: "4 anos", "6M". */
const numbered = /^(\d+(?:[,.]\d+)?)(?: ?[/x-] ?\d+)?(?: ?(?:a|anos?|(m|mes|meses)))?$/;

function rankOf(value: string): number {
  const place = placeOfSize(value);
  if (place >= 0) return place;
  const [, number, isInMonths] = numbered.exec(sizeKey(value)) ?? [];
  if (!number) return Number.MAX_VALUE;
  return sizesInOrder.length + Number(number.replace(',', '.')) / (isInMonths ? 12 : 1);
}

/** Compares two sizes for sorting: named sizes first, then numbers. Other values keep their order. */
export const compareSizes = (a: string, b: string): number => rankOf(a) - rankOf(b);

/** Tells whether a value looks like a size: "GG", "38", "35/36" or "4 anos". */
export const isSize = (value: string) =>
  placeOfSize(value) >= 0 || /^\d\d(\/\d\d)?$|^\d\d? ?(anos?|mes|meses)$/.test(sizeKey(value));

export const isColorOption = (name: string) =>
  /^(cor(es)?|to(m|ns)|tonalidade|estampa)\b/.test(normalizeSearch(name));

/**
 * Tells whether an option means sizes. Its name says so ("Tamanho", "Numeração", "Idade"), or at least 60% of its
 * values are sizes. Colours and quantities are excluded, since their values may be numbers too.
 */
export function isSizeOption(name: string, values: readonly string[]): boolean {
  const text = normalizeSearch(name);
  if (/^(tam\b|numer|idade|size$)|tamanho/.test(text)) return true;
  if (isColorOption(name) || /^(quant|qtde?\b|unidades|voltagem|letra)/.test(text)) return false;
  return values.length > 0 && values.filter(isSize).length / values.length >= 0.6;
}
