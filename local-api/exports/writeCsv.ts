import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { dateText } from './dateText.ts';
import type { Cell, CellKind, Table } from './report.ts';

/**
 * Writes a CSV file as Brazilian spreadsheets expect it: UTF-8 with a byte order mark, ";" between cells, and decimal
 * commas.
 */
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
 * Escapes a text for CSV. An apostrophe in front of texts such as "=1+1" keeps spreadsheets from running them as
 * formulas.
 */
function textCell(text: string): string {
  const harmless = text.replace(/^(?=[\t\r]|[\s"']*[=+\-@|%＝＋－＠])/u, "'");
  return /[";\r\n\t']/.test(harmless) ? `"${harmless.replaceAll('"', '""')}"` : harmless;
}
