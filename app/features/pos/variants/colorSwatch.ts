import { stripDiacritics } from '@torvi/contracts';
import { colorHex, patternSwatches } from './colorNames.ts';

/**
 * Returns a CSS background for a colour name. In longer names, the longest known part counts: "Verde Água Claro" gives
 * the colour of "verde agua". Undefined: no part is a known colour.
 */
export function colorSwatch(name: string): string | undefined {
  const key = colorKey(name);
  const own = swatchOf(key);
  if (own) return own;

  const words = key.split(' ').map(stemColorWord);
  for (let length = words.length; length > 0; length--) {
    for (let start = 0; start + length <= words.length; start++) {
      const swatch = swatchOf(words.slice(start, start + length).join(' '));
      if (swatch) return swatch;
    }
  }
  return undefined;
}

/** Tells whether the colour is so light that a symbol on it has to be dark. False for gradients. */
export function isLightColor(color: string): boolean {
  if (!/^#[\da-f]{6}$/i.test(color)) return false;
  const [red, green, blue] = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  return 0.299 * (red ?? 0) + 0.587 * (green ?? 0) + 0.114 * (blue ?? 0) > 186;
}

const swatchOf = (key: string) => colorHex.get(key) ?? patternSwatches.get(key);

function colorKey(name: string): string {
  return stripDiacritics(name)
    .toLowerCase()
    .replace(/[-_/.\s]+/g, ' ')
    .trim();
}

/** Converts a plural or feminine form to the form in the colour list: "pretas" becomes "preto". */
function stemColorWord(word: string): string {
  if (/^pratead[oa]s?$/.test(word)) return 'prata';
  const isPlural = word.length > 3 && word.endsWith('s') && !colorHex.has(word);
  const singular = isPlural ? word.slice(0, -1) : word;
  if (singular.length <= 3 || !singular.endsWith('a') || colorHex.has(singular)) return singular;

  const masculine = `${singular.slice(0, -1)}o`;
  return colorHex.has(masculine) ? masculine : singular;
}
