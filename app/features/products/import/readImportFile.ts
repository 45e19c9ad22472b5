/*
 * Turns a chosen file into the rows of an import, or throws a `SheetError` that says why it can't.
 * The sheet is read and its titles joined into one table, which then feeds the column check, the
 * price check and the row mapping in that order. The title checks come first because the later
 * steps depend on known columns.
 */
import { readSheet } from '#core/sheets/readSheet.ts';
import { SheetError } from '#core/sheets/SheetError.ts';
import { unreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { detectColumns, joinTitles } from './detectColumns.ts';
import { type ImportColumn, missingColumns, productImportColumns } from './importColumns.ts';
import { mapProductImportRows, type ProductImportRow } from './mapProductImportRows.ts';
import { rejectSplitPrices } from './rejectSplitPrices.ts';

export interface ParsedProductSheet {
  fileName: string;
  /** Columns that were recognised. */
  found: ImportColumn[];
  /** Titles of the columns that were ignored, and names of the file's other sheets. */
  unread: string[];
  /**
   * May include rows that aren't ready to send; `useProductImport` filters them with `isReady`.
   */
  rows: ProductImportRow[];
}

/** Reads the products in a spreadsheet. Throws errors with a message for the user. */
export async function readImportFile(file: File): Promise<ParsedProductSheet> {
  const sheet = await readSheet(file, (titles) => missingColumns(titles).length === 0);
  const table = joinTitles(sheet.rows);
  // An empty sheet leaves `titles` undefined, and a sheet with titles alone leaves `data` empty.
  // Both are refused below.
  const [titles, ...data] = table;
  if (!titles || data.length === 0) {
    throw new SheetError(
      'A planilha está vazia. A primeira linha deve ter os títulos das colunas.',
    );
  }
  const missing = missingColumns(titles.cells);
  if (missing.length > 0) {
    throw new SheetError(
      `Não encontramos a coluna ${missing.join(' e ')}. Confira os títulos na primeira linha (veja o modelo).`,
    );
  }
  // Maps each recognised column key to its position in the table.
  const places = detectColumns(table);
  // With semicolons between the columns, 89,90 stays in one cell, so the check is for commas
  // alone.
  if (sheet.delimiter === ',') rejectSplitPrices(table, places.get('price') ?? -1);
  const rows = mapProductImportRows(table);
  if (rows.length === 0) throw new SheetError('Nenhum produto encontrado na planilha.');

  // Follows the order of `productImportColumns`, not the order in the file.
  const found = productImportColumns.filter(({ key }) => places.has(key));
  const unread = [
    ...unreadColumns(table, [...places.values()]),
    ...sheet.otherTabs.map((name) => `a aba “${name}”`),
  ];
  return { fileName: file.name, found, unread, rows };
}
