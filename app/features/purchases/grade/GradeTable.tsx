import type { ProductVariant } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { gridCellKey, type VariantGrid } from '../shared/variantGrid.ts';

interface GradeTableProps {
  grid: VariantGrid;
  /** Content of the top left cell, above the row names. */
  corner?: ReactNode;
  /** Label for a row without a name. Products with only one option have such a row. */
  unnamedRow?: string | undefined;
  /** Returns the content of a cell. The variant is undefined if this combination doesn't exist. */
  children: (variant: ProductVariant | undefined) => ReactNode;
  /** Returns the text below the name of a row. */
  rowNote?: ((row: string) => ReactNode) | undefined;
  /** Additional last column with the totals of the rows. `foot` shows the totals of the columns. */
  rowEnd?: { head: ReactNode; cell: (row: string) => ReactNode } | undefined;
  foot?: ReactNode;
}

/**
 * Shows the variants of a product as a table: sizes in columns, colours in rows. If it scrolls sideways, the row names
 * stay visible.
 */
export function GradeTable({
  grid: { rows, cols, cells },
  corner,
  unnamedRow = '',
  children,
  rowNote,
  rowEnd,
  foot,
}: GradeTableProps) {
  return (
    <div className="-mx-5 overflow-x-auto px-4">
      <table className="border-separate border-spacing-1 text-label tabular-nums [&_tr>:first-child]:sticky [&_tr>:first-child]:left-0 [&_tr>:first-child]:z-1 [&_tr>:first-child]:bg-elevated">
        <thead className="text-caption text-ink-3">
          <tr>
            {corner ? (
              <th scope="col" className="pr-2 text-left font-medium">
                {corner}
              </th>
            ) : (
              <td />
            )}
            {cols.map((col) => (
              <th key={col} scope="col" className="px-1 pb-1 font-medium">
                {col}
              </th>
            ))}
            {rowEnd && (
              <th scope="col" className="min-w-12 px-1 pb-1 text-right font-medium">
                {rowEnd.head}
              </th>
            )}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            // Aligns the name and total of a row with the numbers in its fields, even if there is more text below the
            // fields.
            <tr key={row} className="has-[input]:*:align-baseline">
              <th
                scope="row"
                className="max-w-32 min-w-14 pr-2 text-left align-middle font-medium wrap-break-word text-ink-2 sm:max-w-48"
              >
                {row || unnamedRow}
                {rowNote && (
                  <span className="block text-caption font-semibold text-ink">{rowNote(row)}</span>
                )}
              </th>
              {cols.map((col) => (
                <td key={col} className="align-top">
                  {children(cells.get(gridCellKey(row, col))?.variant)}
                </td>
              ))}
              {rowEnd && <td className="px-1 text-right font-semibold">{rowEnd.cell(row)}</td>}
            </tr>
          ))}
        </tbody>
        {foot}
      </table>
    </div>
  );
}

/** Shows a dash in place of a variant that can't be chosen. The reason appears as a tooltip. */
export function MissingVariant({ why }: { why?: string | undefined }) {
  return (
    <span
      title={why}
      className="grid h-12 min-w-12 place-items-center rounded-lg border border-dashed border-line-strong text-ink-3"
    >
      –{why && <span className="sr-only">{why}</span>}
    </span>
  );
}
