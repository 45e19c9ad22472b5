/*
 * Lists spreadsheet rows in a table, with errors, a note on repeats and the code below the name.
 * Wide screens have columns for category and stock, while narrow ones show both in a line under
 * the name. Rows are keyed by their line number, which must therefore be unique among the rows
 * passed in.
 */
import { formatMoney, formatQuantity, joined } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ProductImportRow } from './mapProductImportRows.ts';

const empty = '–';
/**
 * Counterpart of "sm:hidden" on the line below the name. Both switch at the same width, so
 * category and stock are shown in one of the two places, but not in both.
 */
const wideOnly = 'max-sm:hidden';

export function ImportRowsTable({ rows }: { rows: readonly ProductImportRow[] }) {
  return (
    // Slightly wider than the text above, to leave a margin in the coloured background of rows with errors.
    <table className="-mx-2 w-[calc(100%+1rem)] text-left text-label">
      <thead className="text-caption text-ink-3">
        <tr className="border-b border-line *:p-2 *:font-medium">
          <th>Linha</th>
          <th className="w-full">Nome</th>
          <th className="text-right">Preço</th>
          <th className={wideOnly}>Categoria</th>
          <th className={cx(wideOnly, 'text-right')}>Estoque</th>
        </tr>
      </thead>
      <tbody>
        {rows.map((row) => (
          <ImportRow key={row.line} row={row} />
        ))}
      </tbody>
    </table>
  );
}

function ImportRow({ row }: { row: ProductImportRow }) {
  const { line, name, code, priceCents, category, stock, errors, repeats } = row;
  // Decides both the background of the row and whether the list of errors is shown.
  const isWrong = errors.length > 0;
  // Only null becomes a dash. A stock of 0 is a real value and is shown as a quantity, and the
  // same goes for a price of 0 below.
  const stockText = stock === null ? empty : formatQuantity(stock);
  // On narrow screens, category and stock are shown below the name instead of in columns.
  const narrowOnly = joined(' · ', [category, stock !== null && `estoque ${stockText}`]);
  return (
    <tr
      className={cx('border-b border-line align-top *:px-2 *:py-2.5', isWrong && 'bg-danger-soft')}
    >
      <td className="text-ink-3 tabular-nums">{line}</td>
      <td>
        <span className="font-medium wrap-anywhere">{name || empty}</span>
        {isWrong && <span className="block text-caption text-danger">{errors.join(', ')}</span>}
        {repeats && <span className="block text-caption text-warning">{repeats}</span>}
        {code && <span className="block font-mono text-caption text-ink-3">{code}</span>}
        <span className="block text-caption text-ink-3 sm:hidden">{narrowOnly}</span>
      </td>
      <td className="text-right font-medium whitespace-nowrap tabular-nums">
        {priceCents === null ? empty : formatMoney(priceCents)}
      </td>
      <td className={wideOnly}>{category ?? empty}</td>
      <td className={cx(wideOnly, 'text-right tabular-nums')}>{stockText}</td>
    </tr>
  );
}
