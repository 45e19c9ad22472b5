import { stripDiacritics } from '@torvi/contracts';
import { colorHex, patternSwatches } from './colorNames.ts';

/**
 * What a colour looks like, as a CSS background, or nothing for a name that is none. Of longer names the
 * longest known phrase counts: "Verde Água Claro" is "verde agua".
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

/** Whether marks on this colour have to be dark. */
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

/** "pretas" → "preto". */
function stemColorWord(word: string): string {
  if (/^pratead[oa]s?$/.test(word)) return 'prata';
  const isPlural = word.length > 3 && word.endsWith('s') && !colorHex.has(word);
  const singular = isPlural ? word.slice(0, -1) : word;
  if (singular.length <= 3 || !singular.endsWith('a') || colorHex.has(singular)) return singular;

  const masculine = `${singular.slice(0, -1)}o`;
  return colorHex.has(masculine) ? masculine : singular;
}
