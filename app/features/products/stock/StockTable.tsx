/*
 * Renders the table head and hands the items to memoised rows. The permissions that decide which
 * columns exist are read once here and passed down, so the head and the rows cannot disagree about
 * the number of cells.
 */
import type { StockItem } from '@torvi/contracts';
import { Card } from '@torvi/ui';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { idOfItem } from '../api/stock.ts';
import type { StockItemActions } from './StockItemMenu.tsx';
import { StockTableRow } from './StockTableRow.tsx';

interface StockTableProps extends StockItemActions {
  items: readonly StockItem[];
}

/** Lists the stock on the desktop layout. In a narrow window, some values move into other columns. */
export function StockTable({ items, ...actions }: StockTableProps) {
  const canViewCost = usePermission('products.view_cost');
  // Either permission is enough, the same condition under which StockItemMenu shows something.
  // Without both, the column is left out rather than left empty.
  const canAct = usePermission(['stock.manage', 'products.manage'], 'any');
  // The breakpoints measure the card, not the window, and must match those in StockTableRow, or
  // the cells slip under the wrong heading. The product column has no width and takes what the
  // others leave. The actions column grows from w-14 to w-34 at 63rem, where the quick buttons
  // appear. The rowHeight of 61 is the row's h-15, 60 px, plus its top line of 1 px.
  return (
    <Card className="@container">
      {/* `table-fixed` keeps the column widths when the next page has longer texts. */}
      <table className="w-full table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-2 [&>th]:py-3 [&>th]:font-medium [&>th]:first:pl-4">
            <th>Produto</th>
            <th className="w-30">Situação</th>
            <th className="w-24 text-right">Estoque</th>
            <th className="w-18 text-right @max-[74rem]:hidden">Mínimo</th>
            <th className="w-32 text-right @max-[60rem]:hidden">Preço</th>
            <th className="w-40 text-right @min-[74rem]:w-36">Valor em estoque</th>
            {canViewCost && <th className="w-32 text-right @max-[74rem]:hidden">Custo total</th>}
            {canAct && (
              <th className="w-14 @min-[63rem]:w-34">
                <span className="sr-only">Ações</span>
              </th>
            )}
          </tr>
        </thead>
        <RowBlocks rows={items} as="tbody" rowHeight={61}>
          {(item) => (
            <StockTableRow
              key={idOfItem(item)}
              item={item}
              canViewCost={canViewCost}
              canAct={canAct}
              {...actions}
            />
          )}
        </RowBlocks>
      </table>
    </Card>
  );
}
