import {
  decodeSheetText,
  parseCsv,
  type SheetRow,
  sniffDelimiter,
  sniffHeaderDelimiter,
} from './csv.ts';
import { SheetError } from './SheetError.ts';
import { readXlsxFirstSheet } from './xlsx.ts';

/**
 * Reads a CSV, TXT or XLSX file on the device; its failures carry a text for the user. `hasColumns`
 * tells whether the titles name the needed columns. If not, the text is split once more, as its titles
 * are: commas in names and prices may have outnumbered the real delimiter.
 */
export async function readSheet(
  file: File,
  hasColumns: (titles: readonly string[]) => boolean,
): Promise<SheetRow[]> {
  const bytes = new Uint8Array(await bytesOf(file));
  // Every ZIP file begins with "PK".
  if (bytes[0] === 0x50 && bytes[1] === 0x4b) return readXlsxFirstSheet(bytes);
  if (/\.xls$/i.test(file.name)) {
    throw new SheetError(
      'Arquivos .xls antigos não são suportados. No Excel, use "Salvar como" > CSV ou XLSX.',
    );
  }

  const text = decodeSheetText(bytes);
  const split = (delimiter: string) => ({
    delimiter,
    rows: parseCsv(text, delimiter),
  });
  const isUsable = ({ rows }: { rows: SheetRow[] }) => hasColumns(rows[0]?.cells ?? []);

  const sheet = split(sniffDelimiter(text));
  const splitByHeader = isUsable(sheet) ? sheet : split(sniffHeaderDelimiter(text));
  if (!isUsable(splitByHeader)) return sheet.rows;
  if (splitByHeader.delimiter === ',') demandWholePrices(splitByHeader.rows);
  return splitByHeader.rows;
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
  if (rows.every(({ cells }) => cells.slice(columns).every((cell) => cell === ''))) return;
  throw new SheetError(
    'As vírgulas dos preços se misturam com as que separam as colunas. Salve a planilha como XLSX ou separe as colunas com ponto e vírgula.',
  );
}
