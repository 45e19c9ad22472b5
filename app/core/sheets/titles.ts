import { parseCsv, type SheetRow } from './csv.ts';

/** Whether a row of cells names the columns that are needed. */
export type AreTitles = (cells: readonly string[]) => boolean;

/** Above their titles, many lists have their own name, and a date. */
const titleRows = 5;

/** Where the titles stand among the first rows, or -1. */
export const placeOfTitles = (rows: readonly SheetRow[], areTitles: AreTitles): number =>
  rows.slice(0, titleRows).findIndex(({ cells }) => areTitles(cells));

/** All rows where there are no titles. */
export const fromTitles = (rows: readonly SheetRow[], areTitles: AreTitles): SheetRow[] =>
  rows.slice(Math.max(placeOfTitles(rows, areTitles), 0));

/**
 * What keeps the cells apart. The titles tell, since commas in names and prices may outnumber it; without them, it
 * is what the first line holds most of. ";" wins a tie, as spreadsheets here write it.
 */
export function delimiterOf(text: string, areTitles: AreTitles): string {
  const [line = ''] = /.+/.exec(text) ?? [];
  const countOf = (delimiter: string) => line.split(delimiter).length;
  const delimiters = [';', ',', '\t'].sort((one, other) => countOf(other) - countOf(one));
  const hasTitles = (delimiter: string) =>
    placeOfTitles(parseCsv(text, delimiter, titleRows), areTitles) >= 0;
  return delimiters.find(hasTitles) ?? delimiters[0] ?? ';';
}
