import { decodeSheetText, parseCsv, type Sheet } from './csv.ts';
import { SheetError } from './SheetError.ts';
import { type AreTitles, delimiterOf, fromTitles, placeOfTitles } from './titles.ts';
import { readXlsx } from './xlsx.ts';
import { isZip } from './zip.ts';

/**
 * Reads a CSV, TXT or XLSX file. Failures have a message for the user. `areTitles` recognizes the row with the column
 * titles. Rows above it are left out. This row also shows which tab of a workbook to read, and which character
 * separates the cells of a text file.
 */
export async function readSheet(file: File, areTitles: AreTitles): Promise<Sheet> {
  const bytes = new Uint8Array(await bytesOf(file));
  if (isZip(bytes)) {
    const { rows, otherTabs } = await readXlsx(bytes, (tab) => placeOfTitles(tab, areTitles) >= 0);
    return { rows: fromTitles(rows, areTitles), otherTabs };
  }
  if (/\.xls$/i.test(file.name)) {
    throw new SheetError(
      'Arquivos .xls antigos não são suportados. No Excel, use "Salvar como" > CSV ou XLSX.',
    );
  }

  const text = decodeSheetText(bytes);
  const delimiter = delimiterOf(text, areTitles);
  return { rows: fromTitles(parseCsv(text, delimiter), areTitles), otherTabs: [], delimiter };
}

/**
 * Reads the bytes of a file. Fails if the file was changed meanwhile, or is stored online and can't be loaded. Replaces
 * the browser's own error message, which is in English.
 */
async function bytesOf(file: File): Promise<ArrayBuffer> {
  try {
    return await file.arrayBuffer();
  } catch (failure) {
    throw new SheetError('Não conseguimos ler a planilha.', { cause: failure });
  }
}
