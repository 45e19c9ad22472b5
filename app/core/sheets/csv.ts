/** Row of a spreadsheet that isn't empty. */
export interface SheetRow {
  /** Row number in the spreadsheet program, from 1. Empty rows count too. */
  line: number;
  /** Texts of the cells, trimmed. */
  cells: string[];
}

export interface Sheet {
  /** Row with the column titles, and all rows below it. If no row has column titles: all rows. */
  rows: SheetRow[];
  /** Names of the workbook's other tabs that have content. They aren't read. */
  otherTabs: string[];
  /** Character that separates the cells of a text file. */
  delimiter?: string;
}

export const hasText = (cells: readonly string[]) => cells.some((cell) => cell !== '');

/**
 * Matches cells that count as empty: dashes, error values such as #N/A, and the ### that spreadsheet programs show when
 * a column is too narrow for its number.
 */
const nothing = /^((R\$ ?)?[-–]|#(DIV\/0!|N\/[AD]|[A-ZÇÃÚ]+[!?]|#+))$/i;

/** Matches long numbers that a spreadsheet program has shortened: 7.89123E+12. Their last digits are lost. */
export const scientificNumber = /^\d+(?:[.,]\d+)?e\+?\d+$/i;

/**
 * Returns the intended text of a cell. Some programs add signs to the text. With ="00123" and '00123, spreadsheets keep
 * the zeros. With '- Brinco, they don't read a formula.
 */
export function plainCell(cell: string): string {
  const text = cell.trim();
  if (nothing.test(text)) return '';
  return text
    .replace(/^="(.*)"$/, '$1')
    .replace(/^'(?=[\s"']*[=+\-@|%＝＋－＠]|\d[\d./-]*$)/u, '')
    .trim();
}

/**
 * Decodes the text of a spreadsheet file: UTF-8, UTF-16 with a byte order mark, or windows-1252 from older programs.
 * Removes a first line such as "sep=;", which only tells programs the separator.
 */
export function decodeSheetText(bytes: Uint8Array<ArrayBuffer>): string {
  return decoded(bytes).replace(/^sep=.\r?\n/i, '');
}

function decoded(bytes: Uint8Array<ArrayBuffer>): string {
  const [first, second] = bytes;
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes);
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes);

  const text = new TextDecoder().decode(bytes);
  if (!text.includes('\ufffd')) return text;
  try {
    return new TextDecoder('windows-1252').decode(bytes);
  } catch {
    return text;
  }
}

/** Parses CSV text into rows, at most `limit`. Empty rows are left out. */
export function parseCsv(
  text: string,
  delimiter: string,
  limit = Number.POSITIVE_INFINITY,
): SheetRow[] {
  const rows: SheetRow[] = [];
  let line = 0;
  let cells: string[] = [];
  let field = '';
  let isQuoted = false;

  function endField() {
    cells.push(plainCell(field));
    field = '';
  }
  function endRow() {
    endField();
    line++;
    if (hasText(cells)) rows.push({ line, cells });
    cells = [];
  }

  for (let at = text.startsWith('\ufeff') ? 1 : 0; at < text.length && rows.length < limit; at++) {
    const char = text.charAt(at);
    if (isQuoted) {
      if (char !== '"') field += char;
      else if (text.charAt(at + 1) === '"') {
        field += '"';
        at++;
      } else isQuoted = false;
    } else if (char === '"' && field === '') isQuoted = true;
    else if (char === delimiter) endField();
    else if (char === '\n' || char === '\r') {
      if (char === '\r' && text.charAt(at + 1) === '\n') at++;
      endRow();
    } else field += char;
  }
  if (field !== '' || cells.length > 0) endRow();
  return rows;
}
