import { decodeSheetText, parseCsv, type Sheet } from './csv.ts';
import { SheetError } from './SheetError.ts';
import { type AreTitles, delimiterOf, fromTitles, placeOfTitles } from './titles.ts';
import { readXlsx } from './xlsx.ts';
import { isZip } from './zip.ts';

/**
 * Reads a CSV, TXT or XLSX file on the device; its failures carry a text for the user. The titles decide where
 * a list begins, in which tab, and how a text is split.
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

/** Files that are kept elsewhere, or were saved meanwhile, fail with an error in English. */
async function bytesOf(file: File): Promise<ArrayBuffer> {
  try {
    return await file.arrayBuffer();
  } catch (failure) {
    throw new SheetError('Não conseguimos ler a planilha.', { cause: failure });
  }
}
