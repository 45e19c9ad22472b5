import { decodeSheetText, parseCsv, type Sheet, type SheetRow, sniffDelimiter } from './csv.ts';
import { SheetError } from './SheetError.ts';
import { readXlsx } from './xlsx.ts';

/** Above their titles, many lists have their own name, and a date. */
const titleRows = 5;

/**
 * Reads a CSV, TXT or XLSX file on the device; its failures carry a text for the user. `hasColumns`
 * tells whether the titles name the needed columns: they decide where a list begins, in which tab, and how a text
 * is split, since commas in names and prices may outnumber the real delimiter.
 */
export async function readSheet(
  file: File,
  hasColumns: (titles: readonly string[]) => boolean,
): Promise<Sheet> {
  const placeOfTitles = (rows: readonly SheetRow[]) =>
    rows.slice(0, titleRows).findIndex(({ cells }) => hasColumns(cells));
  const hasTitles = (rows: readonly SheetRow[]) => placeOfTitles(rows) >= 0;
  const fromTitles = ({ rows, otherTabs }: Sheet): Sheet => ({
    rows: rows.slice(Math.max(placeOfTitles(rows), 0)),
    otherTabs,
  });

  const bytes = new Uint8Array(await bytesOf(file));
  // Every ZIP file begins with "PK".
  if (bytes[0] === 0x50 && bytes[1] === 0x4b) return fromTitles(await readXlsx(bytes, hasTitles));
  if (/\.xls$/i.test(file.name)) {
    throw new SheetError(
      'Arquivos .xls antigos não são suportados. No Excel, use "Salvar como" > CSV ou XLSX.',
    );
  }

  const text = decodeSheetText(bytes);
  const likely = sniffDelimiter(text);
  const delimiter =
    [likely, ';', ',', '\t'].find((each) => hasTitles(parseCsv(text, each))) ?? likely;
  const sheet = fromTitles({ rows: parseCsv(text, delimiter), otherTabs: [] });
  if (delimiter === ',') demandWholePrices(sheet.rows);
  return sheet;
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
