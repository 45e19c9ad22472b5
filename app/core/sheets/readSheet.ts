import { decodeSheetText, hasText, parseCsv, type Sheet, type SheetRow } from './csv.ts';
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
  const rows = fromTitles(parseCsv(text, delimiter), areTitles);
  if (delimiter === ',') demandWholePrices(rows);
  return { rows, otherTabs: [] };
}

/** Files that are kept elsewhere, or were saved meanwhile, fail with an error in English. */
async function bytesOf(file: File): Promise<ArrayBuffer> {
  try {
    return await file.arrayBuffer();
  } catch (failure) {
    throw new SheetError('Não conseguimos ler a planilha.', { cause: failure });
  }
}

/** Between commas a price of 89,90 falls apart into 89 and 90, and its row gets longer than the titles. */
function demandWholePrices([titles, ...rows]: SheetRow[]) {
  const columns = titles?.cells.length ?? 0;
  const longer = rows.filter(({ cells }) => cells.length > columns);
  const hasMore = longer.some(({ cells }) => hasText(cells.slice(columns)));
  const areCut = (some: readonly SheetRow[], cents: RegExp) =>
    some.length > 0 &&
    some.every(({ cells }) =>
      cells.some((cell, at) => /^(R\$ ?)?\d+$/.test(cell) && cents.test(cells[at + 1] ?? '')),
    );
  // Some programs end each row with a comma. So does a row in two pieces whose last column is empty. Others leave out
  // empty cells: then only the cents that prices end in tell it from a stock.
  if (!hasMore && !areCut(longer, /^\d\d$/) && !areCut(rows, /^(00|50|9\d)$/)) return;
  throw new SheetError(
    'As vírgulas dos preços se misturam com as que separam as colunas. Salve a planilha como XLSX ou separe as colunas com ponto e vírgula.',
  );
}
