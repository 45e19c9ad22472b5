/*
 * Shows the stock of each variant in the product editor, in one of two modes. While the product is
 * new, the balances are inputs, and what the user enters goes into the form's `variants`. Once the
 * product is saved, the balances are read from the product instead of the form, and a menu in each
 * row offers stock movements in place of the input. Both modes return bare list items, so they
 * have to be rendered inside the shared `ul`.
 */
import { isFractionalUnit, type Product, stockStatusOf } from '@torvi/contracts';
import { ActionMenu, Card, cx, IconButton } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { formatStockQty } from '#core/quantity/quantities.ts';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import DotsThree from '~icons/ph/dots-three-bold';
import type { ProductFormValues } from '../../form/productForm.ts';
import { joinVariantValues } from '../../form/variantGrid.ts';
import { movementMenuItems } from '../../shared/movements/movementMenuItems.tsx';
import { stockStatusTones } from '../../shared/stockStatus.ts';
import type { ProductFormContext } from '../ProductFormContext.ts';

interface VariantBalancesProps {
  ctx: ProductFormContext;
  /**
   * If false, the inputs of a new product are disabled. A saved product loses the whole row menu,
   * including the entry for the history.
   */
  canMove: boolean;
}

export function VariantBalances({ ctx, canMove }: VariantBalancesProps) {
  const { form, values, product, openMovement } = ctx;
  // Rows get their id from the server, so a row without one has not been saved yet. The list of a
  // saved product is built from `product.variants` and doesn't contain such rows, which is why the
  // hint below is needed.
  const isWaiting = values.variants.some(({ id }) => !id);
  return (
    <Card>
      <h2 className="px-4 pt-4 pb-2 font-semibold sm:px-5 sm:pt-5">Estoque por variação</h2>
      <ul className="divide-y divide-line">
        {product ? (
          <SavedBalances product={product} onMove={canMove ? openMovement : undefined} />
        ) : (
          <FirstBalances
            values={values}
            disabled={!canMove}
            onChange={(variants) => form.set({ variants })}
          />
        )}
      </ul>
      {product && isWaiting && (
        <p className="border-line border-t px-4 py-3 text-caption text-ink-3 sm:px-5">
          Novas variações aparecem aqui depois de salvar o produto.
        </p>
      )}
    </Card>
  );
}

const rowClasses = 'flex min-h-14 items-center gap-3 px-4 py-2 sm:px-5';

interface FirstBalancesProps {
  values: ProductFormValues;
  disabled: boolean;
  onChange: (variants: ProductFormValues['variants']) => void;
}

/** Lets the user enter the initial stock of each variant of a new product. */
function FirstBalances({ values, disabled, onChange }: FirstBalancesProps) {
  const { variants, unit } = values;
  // Finds the row by its local `key`, because variants of a new product have no id. Copies the
  // changed row and the array, so the form's current values are not mutated.
  const withStock = (key: string, stock: number) =>
    variants.map((row) => (row.key === key ? { ...row, stock } : row));

  return variants.map(({ key, values: chosen, stock }) => {
    const name = joinVariantValues(chosen);
    return (
      <li key={key} className={rowClasses}>
        <span className="min-w-0 grow font-medium wrap-anywhere">{name}</span>
        <QtyInput
          size="sm"
          aria-label={`Estoque de ${name}`}
          fractional={isFractionalUnit(unit)}
          disabled={disabled}
          value={stock}
          onChange={(quantity) => onChange(withStock(key, quantity))}
        />
      </li>
    );
  });
}

interface SavedBalancesProps {
  product: Product;
  onMove: ProductFormContext['openMovement'] | undefined;
}

function SavedBalances({ product, onMove }: SavedBalancesProps) {
  const navigate = useNavigate();
  const { id: productId, unit } = product;

  return product.variants.map(({ id, name, stock, minStock, isActive }) => {
    // Falls back on null or undefined, but not on 0. With a product minimum of 5, a variant
    // minimum of null gives 5, while a variant minimum of 0 stays 0.
    const minimum = minStock ?? product.minStock;
    // The status is worked out from this variant's own balance, so one variant can be marked as
    // low while the others are not.
    const status = stockStatusOf({ manageStock: true, stock, minStock: minimum });
    return (
      <li key={id} className={rowClasses}>
        <span className="min-w-0 grow">
          <span className="block font-medium wrap-anywhere">{name}</span>
          {!isActive && <span className="block text-caption text-ink-3">Inativa</span>}
        </span>
        <span className={cx('shrink-0 font-semibold tabular-nums', stockStatusTones[status])}>
          {formatStockQty(stock, unit)}
        </span>
        {onMove && (
          <ActionMenu
            label={`Movimentar ${name}`}
            trigger={
              <IconButton className="-mr-2">
                <DotsThree />
              </IconButton>
            }
            items={[
              ...movementMenuItems((kind) => onMove(kind, id)),
              'separator',
              {
                label: 'Histórico desta variação',
                icon: <ClockCounterClockwise />,
                // The page belongs to the product, so the variant's id goes into the query, as
                // `variacao`.
                onSelect: () =>
                  navigate(withQuery(paths.productMovements(productId), { variacao: id })),
              },
            ]}
          />
        )}
      </li>
    );
  });
}
