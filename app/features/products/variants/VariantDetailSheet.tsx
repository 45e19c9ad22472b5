/*
 * Edits one variant in a sheet. The fields show `variant` itself and each edit leaves at once
 * through `onChange`, so there is no draft: the footer button only closes the sheet, and closing
 * undoes nothing. A scanned barcode takes the same path as a typed one. The stock depends on
 * `balance`: null gives a field for the initial stock, while a number is only shown, with a button
 * to move it.
 */
import { formatCentsDecimal, isFractionalUnit } from '@torvi/contracts';
import { Button, cx, Field, IconButton, InputField, MoneyField, Sheet, SwitchRow } from '@torvi/ui';
import { useState } from 'react';
import { barcodeField, codeField } from '#core/barcode/codeFields.ts';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { formatStockQty } from '#core/quantity/quantities.ts';
import Barcode from '~icons/ph/barcode';
import type { ProductFormVariant } from '../form/productForm.ts';
import { joinVariantValues } from '../form/variantGrid.ts';
import { ProductBarcodeScanner } from '../scanner/ProductBarcodeScanner.tsx';
import type { VariantRowProps } from './variantRow.ts';

/**
 * Builds on the props that a table row takes, so that both layouts edit a variant through the same
 * callbacks.
 */
interface VariantDetailSheetProps extends VariantRowProps {
  open: boolean;
  /**
   * Also serves as the sheet's `onOpenChange`. It takes no argument, so any report from the sheet
   * counts as closing.
   */
  onClose: () => void;
}

/** Lets the user edit a variant on screens that are too narrow for the table. */
export function VariantDetailSheet({
  variant,
  balance,
  onChange,
  open,
  onClose,
  basePriceCents,
  baseCostCents,
  manageStock,
  unit,
  readOnly,
  canViewCost,
  onAdjustStock,
  skuFault,
  barcodeFault,
}: VariantDetailSheetProps) {
  // Only the button in the barcode field sets this to true. That button is left out when
  // `readOnly` is set, so the scanner can't be opened then.
  const [isScanning, setScanning] = useState(false);
  // A constant keeps its narrowed type inside callbacks, so the click handler below can pass `id`
  // on as a string.
  const { id } = variant;
  // Merges the changes into the variant of the current render. Two calls in the same render would
  // both start from that variant and the later one would drop the earlier, so fields that change
  // together belong in one call. The money fields pass `cents || null`: 0 is stored as null too,
  // and a null price means the product's price.
  const change = (changes: Partial<ProductFormVariant>) => onChange({ ...variant, ...changes });

  return (
    <Sheet
      open={open}
      onOpenChange={onClose}
      size="sm"
      title={joinVariantValues(variant.values) || 'Variação'}
      footer={<Button onClick={onClose}>Pronto</Button>}
    >
      <div className="grid grid-cols-1 gap-4">
        <MoneyField
          label="Preço"
          hint="Deixe vazio para usar o preço do produto."
          placeholder={formatCentsDecimal(basePriceCents)}
          disabled={readOnly}
          value={variant.priceCents}
          onChange={(cents) => change({ priceCents: cents || null })}
        />
        {canViewCost && (
          <MoneyField
            label="Custo médio"
            hint="As compras recebidas atualizam sozinhas."
            allowEmpty
            placeholder={baseCostCents ? formatCentsDecimal(baseCostCents) : '–'}
            disabled={readOnly}
            value={variant.costCents}
            onChange={(cents) => change({ costCents: cents || null })}
          />
        )}
        <InputField
          {...codeField}
          label="SKU"
          error={skuFault}
          disabled={readOnly}
          value={variant.sku}
          onChange={(event) => change({ sku: event.target.value })}
        />
        <InputField
          {...barcodeField}
          label="Cód. de barras"
          error={barcodeFault}
          disabled={readOnly}
          value={variant.barcode}
          onChange={(event) => change({ barcode: event.target.value })}
          trailing={
            !readOnly && (
              <IconButton aria-label="Ler código de barras" onClick={() => setScanning(true)}>
                <Barcode />
              </IconButton>
            )
          }
        />
        {manageStock && balance === null && (
          <Field label="Estoque inicial">
            {(control) => (
              <QtyInput
                {...control}
                fractional={isFractionalUnit(unit)}
                disabled={readOnly}
                value={variant.stock}
                onChange={(stock) => change({ stock })}
              />
            )}
          </Field>
        )}
        {manageStock && balance !== null && (
          <div className="flex items-center justify-between gap-3">
            <div>
              <p className="text-label font-medium">Estoque atual</p>
              <p className={cx('text-title font-semibold', balance <= 0 && 'text-danger')}>
                {formatStockQty(balance, unit)}
              </p>
            </div>
            {id && onAdjustStock && !readOnly && (
              <Button
                variant="soft"
                onClick={() => {
                  // The sheet closes before the stock movement is handed over. Nothing is lost by
                  // that, because each edit was already reported when it was made.
                  onClose();
                  onAdjustStock(id);
                }}
              >
                Movimentar
              </Button>
            )}
          </div>
        )}
        <SwitchRow
          title="Disponível para venda"
          description="Desative se você não vende essa combinação."
          disabled={readOnly}
          checked={variant.isActive}
          onCheckedChange={(isActive) => change({ isActive })}
        />
      </div>
      <ProductBarcodeScanner
        open={isScanning}
        onOpenChange={setScanning}
        onDetected={(barcode) => change({ barcode })}
      />
    </Sheet>
  );
}
