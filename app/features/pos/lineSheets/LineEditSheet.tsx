import {
  formatMoney,
  formatQuantity,
  isDiscountOverLimit,
  maxRemarkLength,
  variantText,
} from '@torvi/contracts';
import { Button, FormSheet, QuantityStepper, remountOnOpen, Thumbnail } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Trash from '~icons/ph/trash';
import type { CartLine } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { isFractionalLine } from '../feedback/isFractionalLine.ts';
import { removeLineWithUndo } from '../feedback/removeLineWithUndo.ts';
import { useMaxDiscountPercent } from '../shared/useMaxDiscountPercent.ts';
import { LinePriceFields } from './LinePriceFields.tsx';
import { MeasureField } from './MeasureField.tsx';

interface LineEditSheetProps {
  /** Line to edit. Null or undefined: the sheet is closed. */
  line: CartLine | null | undefined;
  onClose: () => void;
  onRemove?: ((key: string) => void) | undefined;
}

export function LineEditSheet(props: LineEditSheetProps) {
  return <LineSheet {...props} open={props.line != null} />;
}

const LineSheet = remountOnOpen(
  ({
    open,
    line,
    onClose,
    onRemove = removeLineWithUndo,
  }: LineEditSheetProps & { open: boolean }) => {
    const form = useForm(() => formOf(line));
    const mayReprice = usePermission(['sales.change_price', 'sales.discount'], 'any');
    const limit = useMaxDiscountPercent();
    if (!line) return null;

    const { key } = line;
    const { priceCents, quantity } = form.values;
    const discountCents = line.defaultPriceCents - priceCents;
    const isOverLimit =
      mayReprice && isDiscountOverLimit(line.defaultPriceCents, discountCents, limit);

    function save({ notes }: typeof form.values) {
      const cart = useCartStore.getState();
      cart.setQuantity(key, quantity);
      cart.setUnitPrice(key, priceCents);
      cart.setLineNotes(key, notes.trim() || null);
      onClose();
    }

    function remove() {
      onRemove(key);
      onClose();
    }

    return (
      <FormSheet
        size="sm"
        open={open}
        onOpenChange={onClose}
        title={line.name}
        description={variantText(line.variantName)}
        submitLabel="Salvar"
        canSubmit={!isOverLimit && quantity > 0}
        onSubmit={form.submit(save)}
        otherAction={
          <Button
            variant="danger-ghost"
            size="lg"
            leftIcon={<Trash aria-hidden="true" />}
            onClick={remove}
          >
            Remover item
          </Button>
        }
      >
        <LineFacts line={line} />
        {isFractionalLine(line) ? (
          <MeasureField {...form.value('quantity')} label="Quantidade" unit={line.unit} autoFocus />
        ) : (
          <div className="flex items-center justify-between">
            <span className="text-label font-medium">Quantidade</span>
            <QuantityStepper {...form.value('quantity')} min={1} />
          </div>
        )}
        {mayReprice && (
          <LinePriceFields
            line={line}
            quantity={quantity}
            priceCents={priceCents}
            onChange={form.value('priceCents').onChange}
            limit={limit}
            isOverLimit={isOverLimit}
          />
        )}
        <TextField
          form={form}
          name="notes"
          label="Observação do item"
          maxLength={maxRemarkLength}
          placeholder="Ex.: embrulhar para presente"
        />
      </FormSheet>
    );
  },
  ({ line }) => line?.key,
);

function LineFacts({ line }: { line: CartLine }) {
  const { name, thumbUrl, listPriceCents, stock, unit } = line;
  return (
    <div className="flex items-center gap-3">
      <Thumbnail name={name} src={thumbUrl} size={56} />
      <div className="text-label text-ink-2">
        <p>
          Preço de tabela: <b className="font-semibold text-ink">{formatMoney(listPriceCents)}</b>
        </p>
        {stock !== null && <p>Estoque: {formatQuantity(stock, unit)}</p>}
      </div>
    </div>
  );
}

function formOf(line: CartLine | null | undefined) {
  return {
    quantity: line?.quantity ?? 0,
    priceCents: line?.unitPriceCents ?? 0,
    notes: line?.notes ?? '',
  };
}
