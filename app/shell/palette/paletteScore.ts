import { normalizeSearch } from '@torvi/contracts';

/**
 * Returns how well an entry of the palette matches the typed text: 0 for no match, 1 for the best. Every typed word
 * must be in the label or keywords. Labels that begin with the text score highest. `value` consists of the label, two
 * underscores and the entry's id.
 */
export function paletteScore(value: string, typed: string, keywords: readonly string[]): number {
  const query = normalizeSearch(typed);
  if (query === '') return 1;

  const label = normalizeSearch(value.replace(/__[^_]*$/, ''));
  const searched = normalizeSearch([label, ...keywords].join(' '));
  const words = query.split(' ');
  if (!words.every((word) => searched.includes(word))) return 0;

  const [firstWord = ''] = words;
  if (label.startsWith(query)) return 1;
  if (label.split(/[\s·#,-]+/).some((word) => word.startsWith(firstWord))) return 0.8;
  return label.includes(query) ? 0.6 : 0.4;
}
