/*
 * Draws the column titles and one `ProductTableRow` for each product. The titles and the cells are
 * in different files but depend on the same three props: `canViewCost`, `canManage` and `isWide`.
 * A column added or made conditional here needs the same change in the row, or the cells no longer
 * stand under their titles.
 */
import type { ProductListItem } from '@torvi/contracts';
import { Card, useMediaQuery } from '@torvi/ui';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { ProductTableRow, type ProductTableRowProps } from './ProductTableRow.tsx';

interface ProductTableProps extends Omit<ProductTableRowProps, 'product' | 'isWide'> {
  items: readonly ProductListItem[];
}

/** Lists the products on the desktop layout. */
export function ProductTable({ items, ...row }: ProductTableProps) {
  // Measured once for the whole table, so that titles and rows switch together. 80rem is also
  // Tailwind's default `xl` breakpoint, where the actions column widens from `w-16` to `w-35` to
  // hold three buttons instead of one menu.
  const isWide = useMediaQuery('(min-width: 80rem)');
  return (
    <Card>
      {/* `table-fixed` keeps the column widths when the next page has longer texts. */}
      <table className="w-full table-fixed">
        <thead className="text-caption text-ink-3">
          <tr className="text-left [&>th]:px-3 [&>th]:py-3 [&>th]:font-medium">
            <th className="w-14">
              <span className="sr-only">Destaque</span>
            </th>
            <th>Produto</th>
            <th className="w-28 xl:w-32">Código</th>
            <th className="w-30 2xl:w-43">Estoque</th>
            {row.canViewCost && <th className="w-34 text-right">Custo</th>}
            {isWide && <th className="w-36 text-right">Preço</th>}
            {row.canManage && (
              <th className="w-16 xl:w-35">
                <span className="sr-only">Ações</span>
              </th>
            )}
          </tr>
        </thead>
        <RowBlocks rows={items} as="tbody" rowHeight={61}>
          {(product) => (
            <ProductTableRow key={product.id} product={product} isWide={isWide} {...row} />
          )}
        </RowBlocks>
      </table>
    </Card>
  );
}
