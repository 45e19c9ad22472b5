import { normalizeSearch } from '../format/text.ts';

/** Sizes of clothes, from the smallest. */
export const apparelSizeOrder = [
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

/** "GG" or "38". */
export const isSize = (value: string) => placeOfSize(value) >= 0 || /^\d\d$/.test(value.trim());

/** "Tamanho", "Numeração", or an option most of whose values are sizes. */
export function isSizeOption(name: string, values: readonly string[]): boolean {
  if (/^(tam|numer|size$)|tamanho/.test(normalizeSearch(name))) return true;
  return values.length > 0 && values.filter(isSize).length / values.length >= 0.6;
}
