/*
 * Renders one variant as a table row that is edited in place. Each cell reports a partial change,
 * `change` merges it into the variant, and the full copy goes up through `onChange`; the row
 * itself keeps no state. Faults only mark their field as invalid here, whereas the list and the
 * sheet also show the message.
 */
import { formatCentsDecimal, isFractionalUnit } from '@torvi/contracts';
import { Badge, Button, cx, Input, MoneyInput, Switch } from '@torvi/ui';
import { memo, useId } from 'react';
import { barcodeField, codeField } from '#core/barcode/codeFields.ts';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { formatStockQty } from '#core/quantity/quantities.ts';
import type { ProductFormVariant } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import { variantColumns as columns } from './variantColumns.ts';
import type { VariantRowProps } from './variantRow.ts';

/**
 * Common base of the money and code cells. Its height of 36 px has to fit into the row's 49 px.
 */
const cell = 'h-9 rounded-md px-2.5 text-label';
const moneyCell = `${cell} text-right`;
const codeCell = `${cell} font-mono`;

interface VariantTableRowProps extends VariantRowProps {
  /** Whether the variant is new, but its product is already saved. */
  isAdded: boolean;
}

// Memoised, because there may be 300 rows: typing re-renders only the row that changes.
export const VariantTableRow = memo(function VariantTableRow({
  variant,
  balance,
  isAdded,
  onChange,
  basePriceCents,
  baseCostCents,
  manageStock,
  unit,
  readOnly,
  canViewCost,
  onAdjustStock,
  skuFault,
  barcodeFault,
}: VariantTableRowProps) {
  // The typed fields name this id in their `form` attribute, which ties them to the row's hidden
  // form even though it doesn't enclose them. A form can't be wrapped around the cells, because
  // HTML doesn't allow one between `tr` and `td`.
  const form = useId();
  // Part of each field's label, since "Preço" alone would be the same in every row: "Preço de P /
  // Azul".
  const name = joinVariantValues(variant.values);
  // Starts from the variant of the current render, so the parent has to pass each change back, or
  // the next edit would undo it. Clearing a price or typing 0 stores null, and the placeholder
  // then shows the product's price.
  const change = (changes: Partial<ProductFormVariant>) => onChange({ ...variant, ...changes });

  // The stock cell needs both an `id` and a balance to show the button. A saved P with 4 pieces
  // gets it, while a new M gets a field for its initial stock. A balance of 0 still counts as a
  // balance and only turns red. In an inactive row, each cell but the last is dimmed, so that the
  // switch that brings it back stays clear.
  return (
    <tr
      className={cx(
        'flex h-12.25 items-center border-t border-line [content-visibility:auto] [&_input]:scroll-my-24',
        !variant.isActive && '[&>td:not(:last-child)]:opacity-55',
      )}
    >
      <td className={columns.name}>
        {/* Each row has its own form: after each key, the browser searches the field's form for autofill, which is
            slow in a large form. */}
        <form id={form} hidden />
        <span className="flex items-center gap-x-2">
          <span className="line-clamp-2 min-w-0 text-label font-medium wrap-anywhere" title={name}>
            {name}
          </span>
          {isAdded && (
            <Badge tone="primary" size="sm">
              Nova
            </Badge>
          )}
        </span>
      </td>
      <td className={columns.amount}>
        <MoneyInput
          form={form}
          aria-label={`Preço de ${name}`}
          leading={null}
          className={moneyCell}
          placeholder={formatCentsDecimal(basePriceCents)}
          disabled={readOnly}
          value={variant.priceCents}
          onChange={(cents) => change({ priceCents: cents || null })}
        />
      </td>
      {canViewCost && (
        <td className={columns.amount}>
          <MoneyInput
            form={form}
            aria-label={`Custo de ${name}`}
            leading={null}
            className={moneyCell}
            allowEmpty
            placeholder={baseCostCents ? formatCentsDecimal(baseCostCents) : '–'}
            disabled={readOnly}
            value={variant.costCents}
            onChange={(cents) => change({ costCents: cents || null })}
          />
        </td>
      )}
      <td className={columns.sku}>
        <Input
          {...codeField}
          form={form}
          aria-label={`SKU de ${name}`}
          invalid={Boolean(skuFault)}
          className={codeCell}
          disabled={readOnly}
          value={variant.sku}
          onChange={(event) => change({ sku: event.target.value })}
        />
      </td>
      <td className={columns.barcode}>
        <Input
          {...barcodeField}
          form={form}
          aria-label={`Código de barras de ${name}`}
          invalid={Boolean(barcodeFault)}
          className={codeCell}
          disabled={readOnly}
          value={variant.barcode}
          onChange={(event) => change({ barcode: event.target.value })}
        />
      </td>
      {manageStock && (
        <td className={columns.stock}>
          {variant.id && balance !== null ? (
            <BalanceButton
              name={name}
              balance={formatStockQty(balance, unit)}
              isOut={balance <= 0}
              disabled={readOnly || !onAdjustStock}
              onClick={() => variant.id && onAdjustStock?.(variant.id)}
            />
          ) : (
            <QtyInput
              form={form}
              aria-label={`Estoque de ${name}`}
              size="sm"
              className="w-full"
              fractional={isFractionalUnit(unit)}
              disabled={readOnly}
              value={variant.stock}
              onChange={(stock) => change({ stock })}
            />
          )}
        </td>
      )}
      <td className={columns.active}>
        <span className="flex">
          <Switch
            size="sm"
            aria-label={`${name} ativa`}
            disabled={readOnly}
            checked={variant.isActive}
            onCheckedChange={(isActive) => change({ isActive })}
          />
        </span>
      </td>
    </tr>
  );
});

interface BalanceButtonProps {
  name: string;
  /**
   * Already formatted with its unit, as in "4 un", which is why `isOut` is passed separately.
   */
  balance: string;
  isOut: boolean;
  /**
   * Set for read-only users and when there is no way to adjust stock. The balance stays visible
   * either way.
   */
  disabled: boolean;
  onClick: () => void;
}

/**
 * `disabled` and `onClick` pass through in `button`. The label repeats the balance because an
 * `aria-label` replaces the visible text for screen readers.
 */
function BalanceButton({ name, balance, isOut, ...button }: BalanceButtonProps) {
  return (
    <Button
      {...button}
      variant="outline"
      size="sm"
      title="Ajustar saldo"
      aria-label={`Estoque de ${name}: ${balance}`}
      className={cx('w-full tabular-nums', isOut && 'text-danger')}
    >
      {balance}
    </Button>
  );
}
