import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { dateText } from './dateText.ts';
import type { Cell, CellKind, Table } from './report.ts';

/** As Brazilian spreadsheets read it: UTF-8 with its mark, cells parted by ";", decimals by ",". */
export async function writeCsv({ columns, rows }: Table): Promise<Buffer> {
  const lineOf = (cells: readonly string[]) => Buffer.from(`${cells.join(';')}\r\n`);
  const lines = [Buffer.from('\ufeff'), lineOf(columns.map(({ title }) => textCell(title)))];
  for await (const row of iterateWithPauses(rows)) {
    lines.push(lineOf(row.map((cell, at) => csvCell(cell, columns[at]?.kind ?? 'text'))));
  }
  return Buffer.concat(lines);
}

function csvCell(cell: Cell, kind: CellKind): string {
  if (cell === null) return '';
  if (cell instanceof Date) return dateText(cell, kind);
  if (typeof cell === 'string') return textCell(cell);
  return (kind === 'money' ? cell.toFixed(2) : String(cell)).replace('.', ',');
}

/**
 * A spreadsheet would run a customer named "=1+1", also behind spaces and quotes. The apostrophe keeps it a
 * text.
 */
function textCell(text: string): string {
  const harmless = text.replace(/^(?=[\t\r]|[\s"']*[=+\-@|%＝＋－＠])/u, "'");
  return /[";\r\n\t']/.test(harmless) ? `"${harmless.replaceAll('"', '""')}"` : harmless;
}
