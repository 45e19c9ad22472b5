import { formatMoney, lineTotalCents, maxTypedItemLength } from '@torvi/contracts';
import { Field, FormSheet, MoneyInput, QuantityStepper, remountOnOpen } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { nextQuantity } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

const newItem = () => ({
  description: '',
  priceCents: 0,
  quantity: nextQuantity(useCartStore.getState(), 'un'),
});

/** Lets the user sell an item that isn't a registered product. */
export const CustomItemSheet = remountOnOpen(({ open, onOpenChange }: SheetControl) => {
  const addCustom = useCartStore((cart) => cart.addCustom);
  const form = useForm(newItem);
  const { priceCents } = form.values;
  const totalCents = lineTotalCents(form.values.quantity, priceCents);

  function add({ description, quantity }: typeof form.values) {
    addCustom(description.trim() || 'Item avulso', priceCents, quantity);
    onOpenChange(false);
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Venda avulsa"
      description="Para itens sem cadastro (não controla estoque)."
      submitLabel={priceCents > 0 ? `Adicionar ${formatMoney(totalCents)}` : 'Adicionar'}
      canSubmit={priceCents > 0}
      onSubmit={form.submit(add)}
    >
      <Field label="Valor">
        {(control) => (
          <MoneyInput
            {...control}
            {...form.value('priceCents')}
            autoFocus
            inputSize="lg"
            className="text-title font-semibold"
            enterKeyHint="done"
          />
        )}
      </Field>
      <TextField
        form={form}
        name="description"
        label="Descrição (opcional)"
        maxLength={maxTypedItemLength}
        enterKeyHint="done"
        placeholder="Ex.: Ajuste de barra"
      />
      <div className="flex items-center justify-between gap-4">
        <span className="text-label font-medium">Quantidade</span>
        <QuantityStepper {...form.value('quantity')} min={1} />
      </div>
    </FormSheet>
  );
});
