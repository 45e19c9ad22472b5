import { writeXlsxStream } from 'hucre/xlsx';
import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { type Cell, type CellKind, isFigure, type Table } from './report.ts';

const formats: Partial<Record<CellKind, string>> = {
  money: '#,##0.00',
  day: 'dd/mm/yyyy',
  moment: 'dd/mm/yyyy hh:mm',
};

/** The most that a cell can hold. */
const longestText = 32_767;

export async function writeXlsx({ columns, rows }: Table, title: string): Promise<Buffer> {
  const file = writeXlsxStream(sheetRows(rows), {
    name: title,
    freezePane: { rows: 1 },
    columns: columns.map(({ title: header, width, kind }) => {
      const numFmt = formats[kind];
      // The indent keeps a text off the figure before it.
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

/** These two characters would make the whole file unreadable. */
const cellText = (text: string) => text.replace(/[\ufffe\uffff]/g, '').slice(0, longestText);
