import { Card } from '@torvi/ui';
import type { ReactNode } from 'react';
import { followRowLink } from '../navigation/followRowLink.ts';
import { RowBlocks } from './RowBlocks.tsx';

interface RecordTableProps<Row> {
  /** Name of the table for screen readers. */
  label: string;
  rows: readonly Row[];
  /** Column headers, as `th`. They determine the widths of the columns. */
  heads: ReactNode;
  /** Renders the cells of a row, as `td`. A click anywhere in the row opens the row's first link. */
  children: (row: Row) => ReactNode;
}

/** Shows records as a table on the desktop layout. Each row links to the page or sheet of its record. */
export function RecordTable<Row extends { id: string }>({
  label,
  rows,
  heads,
  children,
}: RecordTableProps<Row>) {
  return (
    <Card>
      <table aria-label={label} className="w-full table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-3 [&>th]:py-3 [&>th]:font-medium [&>th]:first:pl-5 [&>th]:last:pr-5">
            {heads}
          </tr>
        </thead>
        <RowBlocks rows={rows} as="tbody" rowHeight={64}>
          {(row) => (
            <tr
              key={row.id}
              onClick={followRowLink}
              className="h-16 cursor-pointer border-t border-line transition-colors duration-fast hover:bg-surface-2 [&>td]:px-3 [&>td]:py-2 [&>td]:first:pl-5 [&>td]:last:pr-5"
            >
              {children(row)}
            </tr>
          )}
        </RowBlocks>
      </table>
    </Card>
  );
}
