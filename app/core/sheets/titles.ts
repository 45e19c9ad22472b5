import { parseCsv, type SheetRow } from './csv.ts';

/** Tells whether the cells of a row are the column titles that an import needs. */
export type AreTitles = (cells: readonly string[]) => boolean;

/** Number of rows at the top that may hold the column titles. Many lists have a heading and a date above them. */
const titleRows = 5;

/** Returns the index of the row with the column titles. −1: there is none among the first rows. */
export const placeOfTitles = (rows: readonly SheetRow[], areTitles: AreTitles): number =>
  rows.slice(0, titleRows).findIndex(({ cells }) => areTitles(cells));

/** Returns the row with the column titles and all rows below it. If there is no such row, returns all rows. */
export const fromTitles = (rows: readonly SheetRow[], areTitles: AreTitles): SheetRow[] =>
  rows.slice(Math.max(placeOfTitles(rows, areTitles), 0));

/**
 * Returns the character that separates the cells of a text: ";", "," or the tab. Prefers a character with which the
 * column titles are found. The most frequent character may be wrong, because names and prices may contain many commas.
 * It is returned only if no titles are found.
 */
export function delimiterOf(text: string, areTitles: AreTitles): string {
  const [line = ''] = /.+/.exec(text) ?? [];
  const countOf = (delimiter: string) => line.split(delimiter).length;
  const delimiters = [';', ',', '\t'].sort((one, other) => countOf(other) - countOf(one));
  const hasTitles = (delimiter: string) =>
    placeOfTitles(parseCsv(text, delimiter, titleRows), areTitles) >= 0;
  return delimiters.find(hasTitles) ?? delimiters[0] ?? ';';
}
