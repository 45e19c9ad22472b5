/*
 * Lets the user enter a quantity for each variant of a product in a table, or one quantity for all
 * active variants. The quantities belong to the parent: a number typed in a cell goes up through
 * `onChange` with the id of its variant, while filling or clearing hands a whole new record to
 * `onReplace`. `GradeFields` builds the grid from the product, passes `GradeTable` a function that
 * draws each cell, and computes the row and column sums from the quantities it receives.
 */
import {
  formatQuantity,
  isFractionalUnit,
  type Product,
  type ProductVariant,
} from '@torvi/contracts';
import { Button, cx, useIsDesktop } from '@torvi/ui';
import { type KeyboardEvent, memo, useMemo, useState } from 'react';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import Eraser from '~icons/ph/eraser';
import { buildVariantGrid, gridCellKey } from '../shared/variantGrid.ts';
import { GradeCellInput } from './GradeCellInput.tsx';
import { GradeTable, MissingVariant } from './GradeTable.tsx';
import type { GradeQuantities } from './gradeLines.ts';
import { sumQuantities } from './gradeSums.ts';

interface GradeFieldsProps {
  product: Product;
  /** Variants that get a field. Other variants show a dash. */
  variants: readonly ProductVariant[];
  /**
   * Keyed by variant id. A variant without an entry counts as 0 in its field.
   */
  quantities: GradeQuantities;
  /**
   * Sum given by the parent. It fills the bottom right cell on desktops, and the button that
   * clears the fields appears only if it is above 0.
   */
  total: number;
  onChange: (variantId: string, quantity: number) => void;
  /**
   * Takes the complete new record, not changes to the present one: an empty object clears all
   * fields.
   */
  onReplace: (quantities: GradeQuantities) => void;
}

/** Shows a quantity field for each colour and size, with totals and a button that fills all fields at once. */
export function GradeFields({
  product,
  variants,
  quantities,
  total,
  onChange,
  onReplace,
}: GradeFieldsProps) {
  // Only on desktops, the first field gets the focus. On phones, the keyboard would cover the table.
  const isDesktop = useIsDesktop();
  // Typing changes only the quantities, so the grid is built again only for another product
  // object.
  const grid = useMemo(() => buildVariantGrid(product), [product]);
  const { rows, cols, cells, rowOptions } = grid;
  // Looked up by object identity, so `variants` must hold the very objects that the grid holds. A
  // copy with the same id would show a dash.
  const typed = new Set(variants);

  // With a single row, the column totals would only repeat its fields.
  const hasSums = rows.length > 1;
  const sumOf = (places: readonly (readonly [row: string, col: string])[]) => {
    const found = places.map(([row, col]) => cells.get(gridCellKey(row, col))?.variant);
    // The empty array drops a place from the list, so combinations that don't exist and variants
    // without a field add nothing to the sum.
    const ids = found.flatMap((variant) => (variant && typed.has(variant) ? variant.id : []));
    const sum = sumQuantities(quantities, ids);
    // An empty text instead of 0 keeps unused rows and columns blank. The row note on phones
    // relies on it to leave out the word "Total".
    return sum > 0 ? formatQuantity(sum) : '';
  };
  const sumOfRow = (row: string) => sumOf(cols.map((col) => [row, col]));

  return (
    <div className="grid grid-cols-1 gap-3">
      <FillAll product={product} total={total} onReplace={onReplace} />
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields in it take the keys. */}
      <div onKeyDown={goToNextField} className="min-w-0">
        <GradeTable
          grid={grid}
          corner={rowOptions.join(' / ')}
          unnamedRow={isDesktop ? 'Quantidade' : 'Qtd.'}
          // On phones, totals are below the row names, because there is no room for another column.
          rowEnd={isDesktop ? { head: 'Total', cell: sumOfRow } : undefined}
          rowNote={
            !isDesktop && hasSums ? (row) => sumOfRow(row) && `Total ${sumOfRow(row)}` : undefined
          }
          foot={
            hasSums && (
              <tfoot>
                <tr className="[&>*]:pt-1 [&>*]:font-semibold">
                  <th scope="row" className="text-left">
                    Total
                  </th>
                  {cols.map((col) => (
                    <td key={col} className="text-center">
                      {sumOf(rows.map((row) => [row, col]))}
                    </td>
                  ))}
                  {isDesktop && (
                    <td className="px-1 text-right">{total > 0 && formatQuantity(total)}</td>
                  )}
                </tr>
              </tfoot>
            )
          }
        >
          {(variant) =>
            variant && typed.has(variant) ? (
              <GradeCell
                variant={variant}
                productName={product.name}
                fractional={isFractionalUnit(product.unit)}
                showsStock={product.manageStock}
                quantity={quantities[variant.id] ?? 0}
                autoFocus={isDesktop && variant === variants[0]}
                onChange={onChange}
              />
            ) : (
              <MissingVariant
                why={variant ? 'Variação inativa' : 'Combinação que não existe no cadastro'}
              />
            )
          }
        </GradeTable>
      </div>
    </div>
  );
}

/** Moves the focus to the next field on Enter, because the keyboards of phones have no Tab key. */
function goToNextField(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter') return;
  // The fields come in document order, so Enter moves along a row and then to the start of the
  // next. After the last field there is no next one, and the focus stays. The field of `FillAll`
  // lies outside this element and isn't part of the round.
  const fields = [...event.currentTarget.querySelectorAll('input')];
  fields[fields.indexOf(event.target as HTMLInputElement) + 1]?.focus();
}

interface FillAllProps {
  product: Product;
  total: number;
  onReplace: (quantities: GradeQuantities) => void;
}

function FillAll({ product, total, onReplace }: FillAllProps) {
  // Kept here until the button is pressed: changing this number alone leaves the table as it is.
  const [quantity, setQuantity] = useState(1);
  // The new record has entries for active variants only. With 2 typed and active variants a and b,
  // it is { a: 2, b: 2 }, and a quantity entered before for an inactive variant is gone.
  const active = product.variants.filter(({ isActive }) => isActive);
  return (
    <div className="grid grid-cols-[auto_1fr_auto] items-center gap-x-3 gap-y-2 sm:flex">
      <span className="col-span-2 text-label text-ink-2">Mesma quantidade em todas:</span>
      <QtyInput
        size="sm"
        min={isFractionalUnit(product.unit) ? 0 : 1}
        fractional={isFractionalUnit(product.unit)}
        aria-label="Quantidade para todas"
        value={quantity}
        onChange={setQuantity}
      />
      <Button
        variant="soft"
        size="sm"
        className="col-span-2 justify-self-start"
        onClick={() => onReplace(Object.fromEntries(active.map(({ id }) => [id, quantity])))}
      >
        Preencher
      </Button>
      {total > 0 && (
        <Button
          variant="ghost"
          size="sm"
          leftIcon={<Eraser />}
          className="max-sm:col-start-3 max-sm:row-start-1 max-sm:-my-2 max-sm:-mr-3"
          onClick={() => onReplace({})}
        >
          Limpar
        </Button>
      )}
    </div>
  );
}

interface GradeCellProps {
  variant: ProductVariant;
  productName: string;
  fractional: boolean;
  showsStock: boolean;
  quantity: number;
  autoFocus: boolean;
  /**
   * Takes the id, so that one function serves all cells. A separate function for each cell would
   * be new on every render and defeat the memo, as would a parent that passes a new `onChange`
   * each time.
   */
  onChange: (variantId: string, quantity: number) => void;
}

// Memoized, because a table may have 300 cells: only the changed cell renders again.
const GradeCell = memo(function GradeCell({
  variant: { id, name, stock },
  productName,
  fractional,
  showsStock,
  quantity,
  autoFocus,
  onChange,
}: GradeCellProps) {
  return (
    <>
      <GradeCellInput
        label={`${productName} ${name}`}
        value={quantity}
        fractional={fractional}
        autoFocus={autoFocus}
        onChange={(typed) => onChange(id, typed)}
      />
      {showsStock && (
        <span
          className={cx(
            'block pt-0.5 text-center text-micro tracking-normal',
            stock > 0 ? 'text-ink-3' : 'text-danger',
          )}
        >
          tem {formatQuantity(stock)}
        </span>
      )}
    </>
  );
});
