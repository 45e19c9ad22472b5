import type { ProductVariant } from '@torvi/contracts';
import type { ReactNode } from 'react';
import { gridCellKey, type VariantGrid } from '../shared/variantGrid.ts';

interface GradeTableProps {
  grid: VariantGrid;
  /** Above the names of the rows. */
  corner?: ReactNode;
  /** Stands for the name of a row that has none. */
  unnamedRow?: string | undefined;
  /** What a cell shows: of no variant, where the combination doesn't exist. */
  children: (variant: ProductVariant | undefined) => ReactNode;
  /** Under the name of a row. */
  rowNote?: ((row: string) => ReactNode) | undefined;
  /** A last column and a last row, for their sums. */
  rowEnd?: { head: ReactNode; cell: (row: string) => ReactNode } | undefined;
  foot?: ReactNode;
}

/** A product's variants: sizes side by side, colours below one another. Long rows scroll, their names stay. */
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
            // Names and sums stand on the line of what is typed, whatever is under it.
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

/** The place of a variant that can't be had, and why. */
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
