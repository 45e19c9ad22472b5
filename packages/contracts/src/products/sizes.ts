import { normalizeSearch } from '../format/text.ts';

/** Sizes of clothes, from the smallest. */
const apparelSizeOrder = [
  'PP',
  'P',
  'M',
  'G',
  'GG',
  'XG',
  'XGG',
  'EG',
  'EGG',
  'G1',
  'G2',
  'G3',
  'G4',
  'U',
  'UNICO',
  'ÚNICO',
] as const;

const knownSizes = apparelSizeOrder.map(normalizeSearch);

/** The place of "M" among the sizes of clothes, or -1. */
export const placeOfSize = (value: string) => knownSizes.indexOf(normalizeSearch(value));

/** Sizes of clothes from the smallest, then those in numbers. */
export function compareSizes(a: string, b: string): number {
  const [placeA, placeB] = [a, b].map((size) => {
    const place = placeOfSize(size);
    return place < 0 ? knownSizes.length : place;
  }) as [number, number];
  return placeA - placeB || a.localeCompare(b, 'pt-BR', { numeric: true });
}

/** "GG" or "38". */
export const isSize = (value: string) => placeOfSize(value) >= 0 || /^\d\d$/.test(value.trim());

export const isColorOption = (name: string) => /^cor(es)?\b/.test(normalizeSearch(name));

/** "Tamanho", "Numeração", or an option most of whose values are sizes. */
export function isSizeOption(name: string, values: readonly string[]): boolean {
  if (/^(tam|numer|size$)|tamanho/.test(normalizeSearch(name))) return true;
  return values.length > 0 && values.filter(isSize).length / values.length >= 0.6;
}
