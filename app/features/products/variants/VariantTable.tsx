/*
 * Lays the variants out as a table and gives each row its balance and its faults. Block and flex
 * layout doesn't align cells by itself, so header and rows have to use the same classes from
 * `columns` and the same conditions for the cost and stock columns. Key presses in the cells
 * bubble up to a single handler on the table.
 */
import type { FieldMessages } from '@torvi/contracts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import type { ProductFormVariant } from '../form/productForm.ts';
import { moveInColumn } from './moveInColumn.ts';
import { VariantTableRow } from './VariantTableRow.tsx';
import { type ServerStock, savedBalance } from './variantBalance.ts';
import { variantColumns as columns } from './variantColumns.ts';
import { codeFaults, type VariantRowProps } from './variantRow.ts';

// Aligns the title with the digits in the fields below.
const amountHead = `${columns.amount} text-right [&&]:pr-4`;

/**
 * `VariantList` takes these props too, so that `VariantGrid` can swap the two. `variant` and
 * `balance` are left out because they are worked out for each row.
 */
export interface VariantRowsProps extends Omit<VariantRowProps, 'variant' | 'balance'> {
  variants: readonly ProductFormVariant[];
  serverStock: ServerStock;
  errors: FieldMessages | undefined;
}

/** Shows the variants on wide screens, as a table with editable cells. */
export function VariantTable({ variants, serverStock, errors, ...row }: VariantRowsProps) {
  // The row height of 49 has to match `h-12.25` in `VariantTableRow`: 12.25 × 4 px = 49 px. A row
  // counts as added only if there is server stock and the variant has no `id`.
  return (
    <>
      {/* `display: block` instead of a table layout, so that the browser can skip the layout of rows outside the
          viewport. */}
      <table onKeyDown={moveInColumn} className="block [&>tbody]:block [&>thead]:block">
        <thead className="sticky top-26 z-1 bg-surface text-caption text-ink-3">
          <tr className="flex items-end py-2 text-left [&>th]:font-medium">
            <th className={columns.name}>Variação</th>
            <th className={amountHead}>Preço</th>
            {row.canViewCost && <th className={amountHead}>Custo médio</th>}
            <th className={columns.sku}>SKU</th>
            <th className={columns.barcode}>Cód. de barras</th>
            {row.manageStock && <th className={columns.stock}>Estoque</th>}
            <th className={columns.active}>Ativa</th>
          </tr>
        </thead>
        <RowBlocks rows={variants} as="tbody" rowHeight={49}>
          {(variant) => (
            <VariantTableRow
              key={variant.key}
              variant={variant}
              balance={savedBalance(variant, serverStock)}
              isAdded={serverStock !== undefined && !variant.id}
              {...codeFaults(errors, variants.indexOf(variant))}
              {...row}
            />
          )}
        </RowBlocks>
      </table>
      <p className="border-t border-line px-5 py-3 text-caption text-ink-3">
        Preço vazio = mesmo preço do produto. Desative combinações que você não vende.
      </p>
    </>
  );
}
