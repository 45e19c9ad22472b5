import { stripDiacritics } from '@torvi/contracts';

/** From the smallest to the largest; names on one line are the same size. */
const letterSizes = [
  'RN',
  'PPP XXS',
  'PP XS',
  'P S',
  'M',
  'G L',
  'GG XL',
  'XG EG XXL',
  'XGG EGG XXXL',
  'EXG EXGG',
  'G1',
  'G2',
  'G3',
  'G4',
  'G5',
];
const sizeOrder = new Map(
  letterSizes.flatMap((names, rank) => names.split(' ').map((name) => [name, rank] as const)),
);
const oneSizeWords = new Set(['U', 'UN', 'UNICO', 'UNICA', 'TU']);

/** Shoes and trousers ("38", "7,5", "35/36") and the ages of children ("4 anos", "6M"). */
const numberedSize = /^\d{1,2}([,.]5)?$|^\d\d\/\d\d$|^\d{1,2} *(A|ANOS|M|MESES)$/;

export function isSizeValue(text: string): boolean {
  const key = sizeKey(text);
  return sizeOrder.has(key) || oneSizeWords.has(key) || numberedSize.test(key);
}

/** Letters first, then numbers, then what fits everybody. */
export function sortSizes(sizes: readonly string[]): string[] {
  return sizes
    .map((size) => ({ size, rank: rankOf(sizeKey(size)) }))
    .sort((a, b) => a.rank[0] - b.rank[0] || a.rank[1] - b.rank[1])
    .map(({ size }) => size);
}

function rankOf(key: string): [group: number, place: number] {
  const place = sizeOrder.get(key);
  if (place !== undefined) return [0, place];
  const number = Number.parseFloat(key.replace(',', '.'));
  if (!Number.isNaN(number)) return [1, number];
  return oneSizeWords.has(key) ? [2, 0] : [3, 0];
}

/** "Tam. Único" → "UNICO". */
function sizeKey(text: string): string {
  return stripDiacritics(text)
    .toUpperCase()
    .trim()
    .replace(/^(TAMANHO|TAM\.?)\s+/, '')
    .replace(/\s+/g, ' ');
}
