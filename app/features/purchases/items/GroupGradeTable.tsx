/*
 * Draws the lines of one product as a grid of quantities. `compactGrade` turns the lines into row
 * labels, column labels and a map of cells, and the table looks up each cell by the key of its row
 * and column. A combination that isn't in the map is drawn as a dash.
 */
import { formatQuantity } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { memo } from 'react';
import type { DraftLineGroup } from '../shared/purchaseDraft.ts';
import { gridCellKey } from '../shared/variantGrid.ts';
import { type CompactCell, compactGrade } from './compactGrade.ts';

interface GroupGradeTableProps {
  group: DraftLineGroup;
  /**
   * True: a cell that is still short shows both quantities. With 10 bought and 4 received it reads
   * 10/4, and with all 10 received just 10.
   */
  showReceived: boolean;
}

/** Shows the purchased quantities of a product as a table: sizes in columns, colours in rows. */
export const GroupGradeTable = memo(({ group, showReceived }: GroupGradeTableProps) => {
  const { rows, cols, cells } = compactGrade(group.lines.map(({ line }) => line));
  return (
    <table className="border-separate border-spacing-1 tabular-nums max-lg:w-full">
      <thead className="text-caption text-ink-3">
        <tr>
          <td />
          {cols.map((col) => (
            <th key={col} scope="col" className="px-1 font-medium">
              {col}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <tr key={row}>
            <th
              scope="row"
              className="max-w-36 min-w-10 pr-2 text-left text-caption font-medium wrap-break-word text-ink-2"
            >
              {row || 'Qtd.'}
            </th>
            {cols.map((col) => (
              <Cell key={col} cell={cells.get(gridCellKey(row, col))} showReceived={showReceived} />
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
});

function Cell({ cell, showReceived }: { cell: CompactCell | undefined; showReceived: boolean }) {
  // Tests the cell, not its quantity, so a cell with quantity 0 still shows a number.
  if (!cell) return <td className="h-9 text-center text-ink-3">–</td>;

  const { quantity, receivedQty, issue } = cell;
  return (
    <td
      title={issue?.text}
      className={cx(
        'h-9 min-w-10 rounded-sm px-1 lg:min-w-13 lg:px-2 text-center font-semibold whitespace-nowrap',
        issue ? 'bg-warning-soft text-warning' : 'bg-surface-2',
      )}
    >
      {formatQuantity(quantity)}
      {showReceived && receivedQty < quantity && (
        <span className="text-warning">/{formatQuantity(receivedQty)}</span>
      )}
    </td>
  );
}
