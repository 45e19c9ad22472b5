/*
 * Writes a table as a PDF in two passes. The first collects the rows, because their number, the
 * rarely used columns and the totals must be known from the data. The second turns the cells into
 * text for `PrintedTable`, followed by the totals and `finish`.
 */
import { decimalText, truncate } from '@torvi/contracts';
import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { refuse } from '../server/refusal.ts';
import { dateText } from './dateText.ts';
import { PrintedTable } from './printedTable.ts';
import { type Cell, type CellKind, isFigure, type Table } from './report.ts';
import { totalsOf } from './totalsOf.ts';

/** Maximum number of rows. A longer PDF would take too much memory, and nobody would read it. */
const mostRows = 5_000;
const longestText = 300;

interface Heading {
  title: string;
  owner: string;
  notes: string;
}

export async function writePdf({ columns, rows }: Table, heading: Heading): Promise<Buffer> {
  const found: Cell[][] = [];
  for await (const row of iterateWithPauses(rows)) {
    // Checked before adding, so 5,000 rows pass and the next one ends the export.
    if (found.length === mostRows) {
      throw refuse.unprocessable(
        'São mais de 5.000 linhas, demais para um PDF. Escolha o formato Excel ou um período menor.',
      );
    }
    found.push(row);
  }

  // The index is stored before filtering, because rows and totals keep the positions of all
  // columns. A rare column with nothing but 0 or null is dropped.
  const printed = columns
    .map((column, index) => ({ ...column, index, isRight: isFigure(column.kind) }))
    .filter(({ inSheetsOnly }) => !inSheetsOnly)
    .filter(({ isRare, index }) => !isRare || found.some((row) => row[index]));
  const page = new PrintedTable(heading, printed);
  for await (const row of iterateWithPauses(found)) {
    page.addRow(printed.map(({ index, kind }) => cellText(row[index] ?? null, kind)));
  }

  const totals = totalsOf(columns, found);
  const totalTexts = printed.map(({ index, kind }) => cellText(totals[index] ?? null, kind));
  if (found.length > 0 && totalTexts.some(Boolean)) {
    const debts = printed.find(({ isSummed }) => isSummed === 'debts');
    const name = debts ? `Total (${debts.title}: só as dívidas)` : 'Total';
    // The label takes the place of the first printed column's total.
    page.addRow([name, ...totalTexts.slice(1)], { isBold: true });
  }
  return page.finish();
}

function cellText(cell: Cell, kind: CellKind): string {
  if (cell === null) return '';
  if (cell instanceof Date) return dateText(cell, kind);
  if (typeof cell === 'string') return truncate(cell, longestText);
  return kind === 'money' ? decimalText(cell, 2, 2) : decimalText(cell, 0, 3);
}
