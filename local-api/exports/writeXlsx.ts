import { writeXlsxStream } from 'hucre/xlsx';
import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { type Cell, type CellKind, isFigure, type Table } from './report.ts';

const formats: Partial<Record<CellKind, string>> = {
  money: '#,##0.00',
  day: 'dd/mm/yyyy',
  moment: 'dd/mm/yyyy hh:mm',
};

/** Maximum number of characters in a cell of an Excel file. */
const longestText = 32_767;

export async function writeXlsx({ columns, rows }: Table, title: string): Promise<Buffer> {
  const file = writeXlsxStream(sheetRows(rows), {
    name: title,
    freezePane: { rows: 1 },
    columns: columns.map(({ title: header, width, kind }) => {
      const numFmt = formats[kind];
      // The indent separates a text from a number in the column on its left.
      const alignment = isFigure(kind)
        ? ({ horizontal: 'right' } as const)
        : ({ horizontal: 'left', indent: 1 } as const);
      return {
        header,
        width: Math.max(width, header.length) + 3,
        style: { alignment, ...(numFmt && { numFmt }) },
      };
    }),
  });
  return Buffer.from(await new Response(file).arrayBuffer());
}

async function* sheetRows(rows: Iterable<Cell[]>) {
  for await (const row of iterateWithPauses(rows)) {
    yield row.map((cell) => (typeof cell === 'string' ? cellText(cell) : cell));
  }
}

/** Removes two characters that would make the whole file unreadable, and shortens texts that are too long. */
const cellText = (text: string) => text.replace(/[\ufffe\uffff]/g, '').slice(0, longestText);
