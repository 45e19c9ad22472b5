import { sumOf } from '@torvi/contracts';
import { hasText, plainCell, type Sheet, type SheetRow } from './csv.ts';
import { inSlices } from './inSlices.ts';
import { SheetError, tooLarge } from './SheetError.ts';
import { numberFormats, numberText } from './xlsxNumbers.ts';
import { attributeOf, xmlTags } from './xmlTags.ts';
import { readZipDirectory, readZipEntry } from './zip.ts';

/** Maximum number of columns. The last one in spreadsheet programs is XFD. */
const columnLimit = 16_384;
/**
 * Maximum number of cells. Each row is filled up to its last cell, so a few cells far to the right could use up the
 * memory.
 */
const cellLimit = 5_000_000;

/**
 * Number of bytes of a tab that are read to find its column titles. Reading a whole tab may take long, for example if
 * it holds the sales of years.
 */
const startLength = 500_000;

/**
 * Reads a file inside the workbook, or about the first `length` bytes of it. Returns an empty text if there is no such
 * file.
 */
type ReadPart = (name: string, length?: number) => Promise<string>;

interface Tab {
  name: string;
  path: string;
}

/**
 * Reads the first tab that `isWanted` accepts, or otherwise the first one with content. Numbers get a decimal comma.
 */
export async function readXlsx(
  bytes: Uint8Array<ArrayBuffer>,
  isWanted: (rows: SheetRow[]) => boolean,
): Promise<Sheet> {
  try {
    const entries = new Map(readZipDirectory(bytes).map((entry) => [entry.name, entry]));
    const readPart: ReadPart = async (name, length) => {
      const entry = entries.get(name);
      return entry ? readZipEntry(bytes, entry, length) : '';
    };

    const named = (await tabsOf(readPart)).filter(({ path }) => entries.has(path));
    const tabs = named.length > 0 ? named : anyTab([...entries.keys()]);
    if (tabs.length === 0) throw new SheetError('Não encontramos nenhuma aba nesta planilha.');
    const strings = await sharedStrings(await readPart('xl/sharedStrings.xml'));
    const formats = numberFormats(await readPart('xl/styles.xml'));

    const rowsOf = async ({ path }: Tab, length?: number) =>
      sheetRows(await readPart(path, length), strings, formats);

    const filled: Tab[] = [];
    let wanted: Tab | undefined;
    for (const tab of tabs) {
      // A tab that can't be read counts as one with content.
      const start = await rowsOf(tab, startLength).catch(() => null);
      if (start?.length !== 0) filled.push(tab);
      if (start && isWanted(start)) wanted ??= tab;
    }
    const read = wanted ?? filled[0] ?? tabs[0];
    const otherTabs = filled.filter((tab) => tab !== read).map(({ name }) => name);
    return { rows: read ? await rowsOf(read) : [], otherTabs };
  } catch (failure) {
    // The browser's own errors are technical, and in English.
    if (failure instanceof SheetError) throw failure;
    throw new SheetError('Arquivo XLSX inválido ou corrompido.', { cause: failure });
  }
}

/** Returns the workbook's tabs in their order. The first tab isn't always stored as sheet1.xml. */
async function tabsOf(readPart: ReadPart): Promise<Tab[]> {
  const tagsOf = async (part: string, name: string) =>
    [...xmlTags(await readPart(part))].filter((tag) => tag.name === name);

  const relations = await tagsOf('xl/_rels/workbook.xml.rels', 'Relationship');
  const targets = new Map(
    relations.map((each) => [attributeOf(each, 'Id'), attributeOf(each, 'Target') ?? '']),
  );
  return (await tagsOf('xl/workbook.xml', 'sheet')).map((sheet) => {
    const target = targets.get(attributeOf(sheet, 'r:id')) ?? '';
    return {
      name: attributeOf(sheet, 'name') ?? '',
      path: target.startsWith('/') ? target.slice(1) : `xl/${target.replace(/^\.\//, '')}`,
    };
  });
}

const anyTab = (names: string[]): Tab[] =>
  names
    .filter((name) => /^xl\/worksheets\/sheet\d+\.xml$/.test(name))
    .sort()
    .slice(0, 1)
    .map((path) => ({ name: '', path }));

/**
 * Returns the texts that the workbook's cells refer to. A text may consist of several parts with different formatting.
 */
async function sharedStrings(xml: string): Promise<string[]> {
  const strings: string[] = [];
  await inSlices(xmlTags(xml), ({ name, text }) => {
    if (name === 'si') strings.push('');
    else if (name === 't') strings.push((strings.pop() ?? '') + text);
  });
  return strings;
}

async function sheetRows(
  xml: string,
  strings: readonly string[],
  formats: readonly string[],
): Promise<SheetRow[]> {
  const rows: SheetRow[] = [];
  let cells: string[] = [];
  let column = -1;
  let type: string | undefined;
  let format: string | undefined;

  await inSlices(xmlTags(xml), (tag) => {
    if (tag.name === 'row') {
      cells = [];
      // Files may leave out empty rows. The other rows then state their own number.
      const line = Number(attributeOf(tag, 'r')) || (rows.at(-1)?.line ?? 0) + 1;
      rows.push({ line, cells });
      column = -1;
    } else if (tag.name === 'c') {
      const reference = attributeOf(tag, 'r');
      column = reference === undefined ? column + 1 : sheetColumnIndex(reference);
      type = attributeOf(tag, 't');
      format = formats[Number(attributeOf(tag, 's') ?? 0)];
    } else if (tag.name === (type === 'inlineStr' ? 't' : 'v')) {
      // Empty cells are skipped, because a tab may have formatted cells in thousands of columns.
      const text = (cells[column] ?? '') + cellText(tag.text, type, format, strings);
      if (text === '') return;
      if (column >= columnLimit) throw new SheetError(tooLarge);
      cells[column] = text;
    }
  });
  const size = sumOf(rows, (row) => row.cells.length);
  if (size > cellLimit) throw new SheetError(tooLarge);
  return rows
    .map((row) => ({ ...row, cells: Array.from(row.cells, (text) => plainCell(text ?? '')) }))
    .filter((row) => hasText(row.cells));
}

function cellText(
  stored: string,
  type: string | undefined,
  format: string | undefined,
  strings: readonly string[],
): string {
  if (type === 's') return strings[Number(stored)] ?? '';
  if (type === 'b') return stored === '1' ? 'VERDADEIRO' : 'FALSO';
  return type === undefined || type === 'n' ? numberText(stored, format) : stored;
}

/** Returns the column index of a cell reference: "A1" → 0, "AA7" → 26. */
function sheetColumnIndex(reference: string): number {
  const letters = reference.match(/^[A-Z]+/)?.[0] ?? 'A';
  return Array.from(letters).reduce((sum, letter) => sum * 26 + letter.charCodeAt(0) - 64, 0) - 1;
}
