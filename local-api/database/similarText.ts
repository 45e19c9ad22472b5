import { normalizeSearch, phoneKey, soundKey } from '@torvi/contracts';

/**
 * Splits a text into words without punctuation. Codes and numbers stay whole: "CB-010" → "cb010". Numbers with at least
 * 8 digits become their `phoneKey`.
 */
export function wordsOf(text: string): string[] {
  return normalizeSearch(text)
    .split(/[^a-z0-9#.'’-]+/)
    .flatMap((piece) => {
      if (!/\d/.test(piece)) return piece.split(/[^a-z]+/);
      const code = piece.replace(/[^a-z0-9#]/g, '');
      return /^\d{8,}$/.test(code) ? phoneKey(code) : code;
    })
    .filter(Boolean);
}

/**
 * Returns the texts for a column in which `prepareSimilarSearch` finds them. It contains the keys of all words, and then
 * the words as they are written, without punctuation: "Jéssica D’Ávila" ends with "=jessica=davila".
 */
export function similarText(...texts: readonly (string | null | undefined)[]): string {
  const written = texts.flatMap((text) => (text ?? '').split(/\s+/).map(wordsOf));
  const keys = written.flat().map(soundKey);
  return ` ${keys.join(' ')} =${written.map((words) => words.join('')).join('=')}`;
}

/**
 * Returns two texts for each typed word. A column made with `similarText` has one of them if the record has the word, or
 * a word that sounds the same.
 */
export const soundsOf = (typed: string): string[][] =>
  wordsOf(typed).map((word) => [` ${soundKey(word)} `, `=${word}`]);
