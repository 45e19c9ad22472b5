import { sumOf } from '@torvi/contracts';
import type { Cell, Table } from './report.ts';

/** Returns the total of each column. Null: none, for example because the quantities have different units. */
export function totalsOf(
  columns: Table['columns'],
  rows: readonly (readonly Cell[])[],
): (number | null)[] {
  const unitAt = columns.findIndex(({ kind }) => kind === 'unit');
  const units = new Set(rows.map((row) => String(row[unitAt]).toLowerCase()));
  return columns.map(({ isSummed, kind }, at) => {
    if (!isSummed || (kind === 'quantity' && units.size > 1)) return null;
    const most = isSummed === 'debts' ? 0 : Number.POSITIVE_INFINITY;
    return sumOf(rows, (row) => Math.min(Number(row[at]), most));
  });
}
