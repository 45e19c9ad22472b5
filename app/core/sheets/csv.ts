/** A row of a sheet that holds something. */
export interface SheetRow {
  /** Its number in the spreadsheet program, from 1: empty rows count there. */
  line: number;
  /** Trimmed texts. */
  cells: string[];
}

export interface Sheet {
  /** From the titles on, where there are any. */
  rows: SheetRow[];
  /** The tabs of a workbook that hold something too, and are not read. */
  otherTabs: string[];
  /** What keeps the cells of a text apart. */
  delimiter?: string;
}

export const hasText = (cells: readonly string[]) => cells.some((cell) => cell !== '');

/** What a spreadsheet shows for nothing, for a fault, and for a number in a narrow column. */
const nothing = /^((R\$ ?)?[-–]|#(DIV\/0!|N\/[AD]|[A-ZÇÃÚ]+[!?]|#+))$/i;

/** What spreadsheet programs make of a long number: 7.89123E+12. Its last digits are lost. */
export const scientificNumber = /^\d+(?:[.,]\d+)?e\+?\d+$/i;

/**
 * What a cell is meant to hold. Programs write codes as ="00123" or '00123, so that a spreadsheet keeps their
 * zeros, and names as '- Brinco, so that it calculates nothing.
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
 * Spreadsheet programs save UTF-8, UTF-16 with a mark at its start or, the older ones, windows-1252. Some
 * begin with a line for each other, "sep=;", which is no row.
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

/** The rows of a text that hold something, or the first ones of them. */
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
