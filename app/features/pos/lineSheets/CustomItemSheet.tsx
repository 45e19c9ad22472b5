import { formatMoney, lineTotalCents } from '@torvi/contracts';
import {
  Button,
  Field,
  Input,
  ignoreScannedEnter,
  MoneyInput,
  QuantityStepper,
  Sheet,
} from '@torvi/ui';
import { type SubmitEvent, useId, useRef } from 'react';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';

const newItem = () => ({ description: '', priceCents: 0, quantity: 1 });

/** Sells something that is not registered. */
export function CustomItemSheet({ open, onOpenChange }: SheetControl) {
  const addCustom = useCartStore((cart) => cart.addCustom);
  const formId = useId();
  const priceField = useRef<HTMLInputElement>(null);
  const [{ description, priceCents, quantity }, change] = useSheetForm(open, newItem);
  const totalCents = lineTotalCents(quantity, priceCents);

  function add(event: SubmitEvent) {
    event.preventDefault();
    if (!open || priceCents === 0) return;
    addCustom(description.trim() || 'Item avulso', priceCents, quantity);
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Venda avulsa"
      description="Para itens sem cadastro (não controla estoque)."
      initialFocus={priceField}
      footer={
        <Button type="submit" form={formId} size="lg" block disabled={priceCents === 0}>
          {priceCents > 0 ? `Adicionar ${formatMoney(totalCents)}` : 'Adicionar'}
        </Button>
      }
    >
      <form
        id={formId}
        onSubmit={add}
        onKeyDown={ignoreScannedEnter}
        className="grid grid-cols-1 gap-4"
      >
        <Field label="Valor">
          {(control) => (
            <MoneyInput
              {...control}
              ref={priceField}
              inputSize="lg"
              className="text-title font-semibold"
              enterKeyHint="done"
              value={priceCents}
              onChange={(cents) => change({ priceCents: cents })}
            />
          )}
        </Field>
        <Field label="Descrição (opcional)">
          {(control) => (
            <Input
              {...control}
              maxLength={160}
              autoComplete="off"
              enterKeyHint="done"
              placeholder="Ex.: Ajuste de barra"
              value={description}
              onChange={(event) => change({ description: event.target.value })}
            />
          )}
        </Field>
        <div className="flex items-center justify-between gap-4">
          <span className="text-label font-medium">Quantidade</span>
          <QuantityStepper
            min={1}
            value={quantity}
            onChange={(next) => change({ quantity: next })}
          />
        </div>
      </form>
    </Sheet>
  );
}
