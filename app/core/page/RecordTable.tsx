import { Card } from '@torvi/ui';
import type { ReactNode } from 'react';
import { followRowLink } from '../navigation/followRowLink.ts';
import { RowBlocks } from './RowBlocks.tsx';

interface RecordTableProps<Row> {
  /** What the table lists, for screen readers. */
  label: string;
  rows: readonly Row[];
  /** The column heads, as `th`, which give the columns their widths. */
  heads: ReactNode;
  /** The cells of a row, as `td`. A click anywhere in the row follows its first link. */
  children: (row: Row) => ReactNode;
}

/** Records on the desktop layout, each with a page or sheet of its own. */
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
