import { formatMoney, formatQuantity, isDiscountOverLimit } from '@torvi/contracts';
import { Button, Field, Input, ignoreScannedEnter, Sheet, Thumbnail } from '@torvi/ui';
import { type SubmitEvent, useId } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { formatQtyInput, parseQty } from '#features/products/shared/quantities.ts';
import Trash from '~icons/ph/trash';
import type { CartLine } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { removeLineWithUndo } from '../feedback/removeLineWithUndo.ts';
import { useMaxDiscountPercent } from '../shared/useMaxDiscountPercent.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';
import { variantDisplayName } from '../variants/variantDisplayName.ts';
import { LinePriceFields } from './LinePriceFields.tsx';
import { LineQuantity } from './LineQuantity.tsx';

interface LineEditSheetProps {
  /** The sheet is open while there is one. */
  line: CartLine | null | undefined;
  onClose: () => void;
  onRemove?: ((key: string) => void) | undefined;
}

/** Quantity, price and note of one line of the cart. */
export function LineEditSheet({
  line: given,
  onClose,
  onRemove = removeLineWithUndo,
}: LineEditSheetProps) {
  const [form, change] = useSheetForm(given?.key ?? false, () => formOf(given ?? null));
  const mayReprice = usePermission(['sales.change_price', 'sales.discount'], 'any');
  const limit = useMaxDiscountPercent();
  const formId = useId();
  const { line, priceCents, notes } = form;
  if (!line) return <Sheet open={false} onOpenChange={onClose} title="" />;

  const quantity = parseQty(form.quantity) ?? 0;
  const discountCents = line.defaultPriceCents - priceCents;
  const isOverLimit =
    mayReprice && isDiscountOverLimit(line.defaultPriceCents, discountCents, limit);

  const { key } = line;
  function save(event: SubmitEvent) {
    event.preventDefault();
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
    <Sheet
      size="sm"
      open={given != null}
      onOpenChange={onClose}
      title={line.name}
      description={variantDisplayName(line.variantName)}
      footer={
        <div className="flex grow gap-2">
          <Button variant="danger-ghost" leftIcon={<Trash aria-hidden="true" />} onClick={remove}>
            Remover item
          </Button>
          <Button type="submit" form={formId} block disabled={isOverLimit || quantity <= 0}>
            Salvar
          </Button>
        </div>
      }
    >
      <form id={formId} onSubmit={save} onKeyDown={ignoreScannedEnter} className="grid gap-5">
        <LineFacts line={line} />
        <LineQuantity
          line={line}
          value={form.quantity}
          onChange={(text) => change({ quantity: text })}
        />
        {mayReprice && (
          <LinePriceFields
            line={line}
            quantity={quantity}
            priceCents={priceCents}
            onChange={(cents) => change({ priceCents: cents })}
            limit={limit}
            isOverLimit={isOverLimit}
          />
        )}
        <Field label="Observação do item">
          {(control) => (
            <Input
              {...control}
              value={notes}
              maxLength={300}
              autoComplete="off"
              placeholder="Ex.: embrulhar para presente"
              onChange={(event) => change({ notes: event.target.value })}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}

/** What the store has on record about a line's product. */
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

function formOf(line: CartLine | null) {
  return {
    /** As it was when the sheet opened. */
    line,
    /** As typed: a comma may still be waiting for its decimals. */
    quantity: formatQtyInput(line?.quantity ?? null),
    priceCents: line?.unitPriceCents ?? 0,
    notes: line?.notes ?? '',
  };
}
