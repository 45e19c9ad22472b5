import { cx } from '@torvi/ui';

export interface ChartTable {
  caption: string;
  /** Column headings. The first column names the rows, all others contain figures. */
  columns: readonly string[];
  /** Returns the formatted cells. Called only when the table is shown. */
  rows: () => readonly (readonly string[])[];
}

export function ChartDataTable({ caption, columns, rows }: ChartTable) {
  return (
    <section
      aria-label={caption}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: whoever has no pointer scrolls it with the arrow keys.
      tabIndex={0}
      className="max-h-80 overflow-auto rounded-lg border border-line"
    >
      <table className="w-full min-w-80 text-label">
        <caption className="sr-only">{caption}</caption>
        <thead>
          <tr>
            {columns.map((column, index) => (
              <th
                key={column}
                scope="col"
                className={cx(
                  'sticky top-0 bg-surface-2 px-3 py-2 font-normal text-caption text-ink-2',
                  index === 0 ? 'text-left' : 'text-right',
                )}
              >
                {column}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows().map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two people may have one name, and rows keep no state
            <tr key={index} className="border-t border-line">
              {row.map((cell, column) => (
                <td
                  key={columns[column]}
                  className={cx(
                    'px-3 py-2',
                    column > 0 ? 'text-right whitespace-nowrap tabular-nums' : 'min-w-24',
                  )}
                >
                  {cell}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </section>
  );
}
