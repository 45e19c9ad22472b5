import {
  decodeSheetText,
  parseProductSheetCsv,
  type SheetRows,
  sniffHeaderDelimiter,
} from './csv.ts';
import { SheetError } from './SheetError.ts';
import { readXlsxFirstSheet } from './xlsx.ts';

/**
 * Reads a CSV, TXT or XLSX file on the device; its failures carry a text for the user. `hasColumns`
 * tells whether the needed columns are there. Without them the text is split once more, as its titles
 * are: commas in names and prices may have outnumbered the real delimiter.
 */
export async function readProductSheet(
  file: File,
  hasColumns: (rows: SheetRows) => boolean,
): Promise<SheetRows> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  // Every ZIP file begins with "PK".
  if (bytes[0] === 0x50 && bytes[1] === 0x4b) return readXlsxFirstSheet(bytes);
  if (/\.xls$/i.test(file.name)) {
    throw new SheetError(
      'Arquivos .xls antigos não são suportados. No Excel, use "Salvar como" > CSV ou XLSX.',
    );
  }

  const text = decodeSheetText(bytes);
  const rows = parseProductSheetCsv(text);
  if (hasColumns(rows)) return rows;
  const splitByHeader = parseProductSheetCsv(text, sniffHeaderDelimiter(text));
  return hasColumns(splitByHeader) ? splitByHeader : rows;
}
