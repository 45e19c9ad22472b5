/*
 * Checks the sheet reader from raw bytes to rows, and the comparison of column titles. Text cases
 * put a string or encoded bytes into a `File`. Workbook cases write only the XML that matters and
 * pack it in memory with `zip`. `read` and `workbookOf` then call `readSheet`, and the tests
 * compare cells, row numbers, names of other tabs or the message of a failure. Which title
 * predicate is passed decides whether rows above the titles are dropped.
 */
import { deflateRawSync } from 'node:zlib';
import { describe, expect, test } from 'vitest';
import type { SheetRow } from './csv.ts';
import { normalizeHeader } from './normalizeHeader.ts';
import { readSheet } from './readSheet.ts';

/**
 * Accepts the first row that isn't empty, so no row is cut off and the first delimiter tried wins.
 */
const always = () => true;
const hasPrice = (titles: readonly string[]) => titles.includes('preço');
/**
 * The name may end in .csv even for a workbook, because ZIP content is recognized before the name
 * is looked at.
 */
const read = async (content: BlobPart, name = 'produtos.csv') =>
  cellsOf((await readSheet(new File([content], name), always)).rows);
const cellsOf = (rows: SheetRow[]) => rows.map(({ cells }) => cells);

describe('a text file', () => {
  // In the first case, ";" and "," both split the line into three cells, and the stable sort keeps
  // ";" in front. The quote in the trousers' size stands inside a field that has already begun, so
  // it is plain text.
  test.each([
    { what: 'a tie goes to ";"', text: 'a,b,c;d;e', rows: [['a,b,c', 'd', 'e']] },
    {
      what: 'tabs',
      text: 'nome\tpreço\nA\t1',
      rows: [
        ['nome', 'preço'],
        ['A', '1'],
      ],
    },
    { what: 'no delimiter', text: 'nome\nA', rows: [['nome'], ['A']] },
    {
      what: 'quotes around delimiters, breaks and quotes',
      text: '"Top; ""neon""\nverde";5\r\nCalça 7/8" preta;6',
      rows: [
        ['Top; "neon"\nverde', '5'],
        ['Calça 7/8" preta', '6'],
      ],
    },
    { what: 'every kind of line break', text: 'a\rb\r\nc\nd', rows: [['a'], ['b'], ['c'], ['d']] },
    {
      what: 'empty rows and spaces',
      text: ' a ; \n;;\n\nb;c;',
      rows: [
        ['a', ''],
        ['b', 'c', ''],
      ],
    },
  ])('$what', async ({ text, rows }) => {
    expect(await read(text)).toEqual(rows);
  });

  test('reads the same in every encoding that spreadsheet programs write', async () => {
    const text = 'Preço;Promoção';
    // The accented letters have the same codes in windows-1252 as in UTF-16. As single bytes they
    // are invalid UTF-8, which triggers the fallback.
    const windows1252 = Uint8Array.from(text, (char) => char.charCodeAt(0));
    const rows = [['Preço', 'Promoção']];
    expect(await read(text)).toEqual(rows);
    expect(await read(`\ufeff${text}`)).toEqual(rows);
    expect(await read(windows1252)).toEqual(rows);
    const utf16 = Buffer.from(`\ufeff${text}`, 'utf16le');
    expect(await read(utf16)).toEqual(rows);
    // `swap16` changes the buffer in place, so the little-endian case must be finished before this
    // line.
    expect(await read(utf16.swap16())).toEqual(rows);
    expect(await read(`\ufeffsep=;\r\n${text}`)).toEqual(rows);
  });

  test('is split like its titles when commas in names and prices mislead', async () => {
    const text = 'nome;preço\nBlusa, manga longa;89,90\nSaia, midi;79,90';
    const { rows } = await readSheet(new File([text], 'a.txt'), hasPrice);
    expect(rows[1]?.cells).toEqual(['Blusa, manga longa', '89,90']);
  });

  test('begins with its titles, whatever stands above them', async () => {
    const text = 'Lista de preços;;\nLoja da Bia, 3 de maio;;\n\nnome;preço;\nSaia;79,90;';
    const { rows } = await readSheet(new File([text], 'a.csv'), hasPrice);
    expect(rows.map(({ line }) => line)).toEqual([4, 5]);
  });

  // The second cell is the CSV-quoted form of the first: the parser undoubles its quotes before
  // the ="…" wrapper is removed. The apostrophe of '60s stays, because neither a sign nor a pure
  // number follows it.
  test.each([
    ['="00123"', '00123'],
    ['"=""00123"""', '00123'],
    ["'7891234567895", '7891234567895'],
    ["'- Brinco", '- Brinco'],
    ["'=1+1", '=1+1'],
    ["'60s", "'60s"],
    ['#DIV/0!', ''],
    [' R$ -   ', ''],
    ['#1 Top', '#1 Top'],
  ])('has %s for what is meant as "%s"', async (written, meant) => {
    // The "x" keeps the row when the tested cell turns out empty. A row without text would be left
    // out.
    const [, row] = await read(`a;b\nx;${written}`);
    expect(row).toEqual(['x', meant]);
  });

  test('numbers its rows like a spreadsheet program', async () => {
    const { rows } = await readSheet(new File(['\nnome\n;;\n"Top\nneon"\nSaia'], 'a.csv'), always);
    expect(rows.map(({ line }) => line)).toEqual([2, 4, 5]);
  });

  test('of the old Excel format is refused with a way out', async () => {
    await expect(read('nome;preço', 'Produtos.XLS')).rejects.toThrow(/antigos não são suportados/);
  });
});

describe('an XLSX file', () => {
  const workbook =
    '<workbook><sheets><sheet name="A" r:id="r2"/><sheet r:id="r1"/></sheets></workbook>';
  const relations = (target: string) =>
    `<Relationships><Relationship Id="r1" Target="worksheets/sheet1.xml"/><Relationship Target="${target}" Id="r2"/></Relationships>`;
  const sheet = (...rows: string[]) =>
    `<?xml version="1.0"?><worksheet><sheetData>${rows.map((row) => `<row>${row}</row>`).join('')}</sheetData></worksheet>`;
  const inline = (text: string) => `<c t="inlineStr"><is><t>${text}</t></is></c>`;

  test('gives the texts of its cells in their columns', async () => {
    // Without a workbook part, the sheet is found by its path. The gap before C1 becomes an empty
    // cell, string 7 doesn't exist and adds nothing, and the second row vanishes for lack of text.
    // AA is index 26, hence the 26 empty cells before it.
    const file = zip({
      'xl/sharedStrings.xml':
        '<sst><si><t>Legging </t></si><si><r><t>Top</t></r><r><t xml:space="preserve"> &amp; saia</t></r></si></sst>',
      'xl/worksheets/sheet1.xml': sheet(
        '<c r="A1" t="s"><v>0</v></c><c r="C1" t="s"><v>1</v></c><c t="s"><v>7</v></c>',
        '<c r="A2"/><c r="B2" s="4"/>',
        '<c r="AA3" t="b"><v>1</v></c>',
        `<c><f>A1*2</f><v>89.9</v></c>${inline('<![CDATA[P & <M>]]>')}<!-- <c><v>0</v></c> --><c t="b"><v>0</v></c>`,
      ),
    });
    expect(await read(file, 'sem-nome.csv')).toEqual([
      ['Legging', '', 'Top & saia'],
      [...Array(26).fill(''), 'VERDADEIRO'],
      ['89,9', 'P & <M>', 'FALSO'],
    ]);
  });

  test('gives numbers as people write them, and reads tags with a prefix', async () => {
    const cells = ['7.8910000123450001E+12', '1.299', '0.1'].map(
      (v) => `<x:c><x:v>${v}</x:v></x:c>`,
    );
    const rows = `<x:sheetData><x:row>${cells.join('')}</x:row></x:sheetData>`;
    const file = zip({ 'xl/worksheets/sheet1.xml': rows });
    expect(await read(file)).toEqual([['7891000012345', '1,299', '0,1']]);
  });

  test('gives codes with their zeros, and days as days', async () => {
    // Only the entries of `cellXfs` count as styles. If the one in `cellStyleXfs` counted too, the
    // indexes would shift by one and style 0 would show a date. Day 123 is 123 − 25569 = −25446
    // days from 1 January 1970: 2 May 1900.
    const styles = `<styleSheet><numFmts><numFmt numFmtId="164" formatCode="00000"/><numFmt numFmtId="165" formatCode="&quot;dia&quot; 0"/></numFmts>
      <cellStyleXfs><xf numFmtId="14"/></cellStyleXfs>
      <cellXfs><xf numFmtId="0"/><xf numFmtId="164"/><xf numFmtId="14"/><xf numFmtId="165"/></cellXfs></styleSheet>`;
    const cells = [0, 1, 2, 3].map((style) => `<c s="${style}"><v>123</v></c>`);
    const file = zip({ 'xl/styles.xml': styles, 'xl/worksheets/sheet1.xml': sheet(...cells) });
    expect(await read(file)).toEqual([['123'], ['00123'], ['02/05/1900'], ['123']]);
  });

  // XFD is index 16383, the last column allowed, so one such row passes. A thousand of them make
  // 16,384,000 cells, above the limit of 5,000,000.
  const farRow = `<row>${'<c r="XFD1"><v>1</v></c>'}</row>`;
  test.each([
    { what: 'a cell in column ZZZZZZ', xml: '<row><c r="ZZZZZZ1"><v>1</v></c></row>' },
    { what: 'very many columns in many rows', xml: farRow.repeat(1_000) },
    { what: 'far more in it than its size tells', xml: ' '.repeat(60_000_000) },
  ])('with $what is refused', async ({ xml }) => {
    const file = zip({ 'xl/worksheets/sheet1.xml': xml });
    // An error while reading a tab's start is swallowed. The refusal comes from the second
    // reading, which covers the whole tab.
    await expect(read(file)).rejects.toThrow(/grande demais/);
  });

  test('numbers its rows as they are numbered in the file', async () => {
    const rows = `<row r="2">${inline('Nome')}</row><row>${inline('Top')}</row><row r="7">${inline('Saia')}</row>`;
    const file = zip({ 'xl/worksheets/sheet1.xml': `<sheetData>${rows}</sheetData>` });
    const found = await readSheet(new File([file], 'a.xlsx'), always);
    expect(found.rows.map(({ line }) => line)).toEqual([2, 3, 7]);
  });

  function workbookOf(tabs: Record<string, string>) {
    const names = Object.keys(tabs);
    const tag = (name: string, at: number) => `<sheet name="${name}" r:id="r${at}"/>`;
    const relation = (_: string, at: number) =>
      `<Relationship Id="r${at}" Target="worksheets/sheet${at}.xml"/>`;
    const parts = Object.values(tabs).map((xml, at) => [`xl/worksheets/sheet${at}.xml`, xml]);
    const file = zip({
      'xl/workbook.xml': `<workbook>${names.map(tag).join('')}</workbook>`,
      'xl/_rels/workbook.xml.rels': `<r>${names.map(relation).join('')}</r>`,
      ...Object.fromEntries(parts),
    });
    return readSheet(new File([file], 'a.xlsx'), hasPrice);
  }
  const priceList = sheet(inline('preço'), inline('79,90'));
  // The row stands within the part that is read to look for titles. Only reading the whole tab
  // would fail, so the tab can be passed over and still be named.
  const endless = sheet(inline('Venda')) + ' '.repeat(60_000_000);

  test.each([
    {
      what: 'behind a cover',
      tabs: {
        Capa: sheet(inline('Loja da Bia')),
        Produtos: priceList,
        Plan3: sheet('<c r="A1" s="4"/><c r="B1"><v></v></c>'),
        Clientes: sheet('<c><v>12</v></c>'),
      },
      others: ['Capa', 'Clientes'],
    },
    {
      what: 'between tabs that are too large',
      tabs: { Vendas: endless, Produtos: priceList, Antigas: endless },
      others: ['Vendas', 'Antigas'],
    },
  ])('is read from the tab with the titles $what, and names the others', async (book) => {
    const { rows, otherTabs } = await workbookOf(book.tabs);
    expect(cellsOf(rows)).toEqual([['preço'], ['79,90']]);
    expect(otherTabs).toEqual(book.others);
  });

  test('tells that a tab is too large when the titles are in there', async () => {
    const tabs = {
      Capa: sheet(inline('Loja da Bia')),
      Produtos: priceList + ' '.repeat(60_000_000),
    };
    // Finding the titles settles the choice of the tab. A failure after that doesn't lead back to
    // "Capa".
    await expect(workbookOf(tabs)).rejects.toThrow(/grande demais/);
  });

  // In the last case no path matches an entry, so the sheet files are sorted as text. That puts
  // sheet10.xml before sheet2.xml.
  test.each([
    { what: 'the first tab, whatever its file', target: './worksheets/sheet2.xml', found: 'dois' },
    { what: 'a tab by its full path', target: '/xl/worksheets/sheet2.xml', found: 'dois' },
    { what: 'any sheet when the path leads nowhere', target: 'gone.xml', found: 'dez' },
  ])('is read from $what', async ({ target, found }) => {
    const file = zip({
      'xl/workbook.xml': workbook,
      'xl/_rels/workbook.xml.rels': relations(target),
      'xl/worksheets/sheet2.xml': sheet(inline('dois')),
      'xl/worksheets/sheet10.xml': sheet(inline('dez')),
    });
    expect(await read(file)).toEqual([[found]]);
  });

  const complete = zip({ 'xl/worksheets/sheet1.xml': sheet(inline('um')) });
  const damaged = 'Arquivo XLSX inválido ou corrompido.';
  // `slice()` copies, so the hole doesn't damage `complete`. The data starts at byte 54, after a
  // header of 30 bytes and a name of 24, so the hole hits the start of the compressed data. Method
  // 12 is only claimed in the directory.
  test.each([
    { what: 'cut short', file: complete.slice(0, 60), message: damaged },
    { what: 'with a hole in its data', file: complete.slice().fill(255, 50, 70), message: damaged },
    {
      what: 'without a sheet',
      file: zip({ 'a.txt': '' }),
      message: 'Não encontramos nenhuma aba nesta planilha.',
    },
    {
      what: 'packed in another way',
      file: zip({ 'xl/worksheets/sheet1.xml': '' }, 12),
      message: 'Formato de compressão não suportado.',
    },
  ])('$what fails with a text for its user', async ({ file, message }) => {
    await expect(read(file)).rejects.toThrow(message);
  });
});

test('titles are compared without accents, case and signs', () => {
  expect(normalizeHeader(' Preço (R$) ')).toBe('preco r');
});

/** Builds a ZIP file with these entries, and with a comment at its end, as some programs add one. */
function zip(files: Record<string, string>, method = 8): Uint8Array<ArrayBuffer> {
  const bytes: number[] = [];
  const directory: number[] = [];
  // Writes the lowest byte first: 258 with size 2 gives 2, 1. Shifts wrap around at 32 bits, so
  // sizes above 4 work only for the value 0, which skips several header fields at once.
  const write = (to: number[], ...fields: [value: number, size: number][]) => {
    for (const [value, size] of fields) {
      for (let at = 0; at < size; at++) to.push((value >>> (8 * at)) & 255);
    }
  };
  for (const [name, text] of Object.entries(files)) {
    const data = deflateRawSync(text);
    const nameBytes = Buffer.from(name);
    const offset = bytes.length;
    // Method and sizes stay 0 in this header, so a reader has to take them from the directory.
    write(bytes, [0x04034b50, 4], [0, 22], [nameBytes.length, 2], [0, 2]);
    // Each byte becomes an argument of `push`, so the compressed data must stay small. The 60
    // million spaces shrink to roughly 60 kB.
    bytes.push(...nameBytes, ...data);
    write(directory, [0x02014b50, 4], [0, 6], [method, 2], [0, 8], [data.length, 4], [0, 4]);
    write(directory, [nameBytes.length, 2], [0, 12], [offset, 4]);
    directory.push(...nameBytes);
  }
  const start = bytes.length;
  bytes.push(...directory);
  // The final 3 is the length of the comment "fim" and must change with it.
  write(bytes, [0x06054b50, 4], [0, 6], [Object.keys(files).length, 2], [0, 4], [start, 4], [3, 2]);
  return Uint8Array.from([...bytes, ...Buffer.from('fim')]);
}
