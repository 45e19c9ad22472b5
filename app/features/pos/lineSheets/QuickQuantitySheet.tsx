import { maxQuantity } from '@torvi/contracts';
import {
  Button,
  Form,
  Input,
  remountOnOpen,
  replacedByTyping,
  Sheet,
  useIsDesktop,
  useScannedCode,
} from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import { parseQty } from '#core/quantity/quantities.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

const commonQuantities = ['1', '2', '3', '4', '5', '6', '10', '12'];

/** Asks for the quantity of the next product that is added to the sale. */
export const QuickQuantitySheet = remountOnOpen(({ open, onOpenChange }: SheetControl) => {
  const quickQuantity = useCartStore((cart) => cart.quickQuantity);
  const setQuickQuantity = useCartStore((cart) => cart.setQuickQuantity);
  const isDesktop = useIsDesktop();
  const form = useForm(() => ({
    text: commonQuantities.includes(quickQuantity) ? '' : quickQuantity,
  }));
  // Scanning a product confirms the typed quantity, which then applies to that product.
  useScannedCode(() => {
    const { text } = form.values;
    if (open) choose(isQuantity(text) ? text : quickQuantity);
    return false;
  });

  function choose(quantity: string) {
    setQuickQuantity(quantity.trim());
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Quantidade rápida"
      description="Vale para o próximo produto que você tocar."
    >
      <div className="grid grid-cols-4 gap-2">
        {commonQuantities.map((quantity) => (
          <Button
            key={quantity}
            size="lg"
            variant={quantity === quickQuantity ? 'primary' : 'outline'}
            aria-pressed={quantity === quickQuantity}
            className="px-0 tabular-nums"
            onClick={() => choose(quantity)}
          >
            {quantity}x
          </Button>
        ))}
      </div>
      <Form
        onSubmit={form.submit(({ text }) => isQuantity(text) && choose(text))}
        className="mt-4 grid-cols-[1fr_auto] gap-2"
      >
        <Input
          {...replacedByTyping}
          {...form.text('text')}
          // On phones, the on-screen keyboard would cover the buttons.
          autoFocus={isDesktop}
          aria-label="Outra quantidade"
          inputMode="decimal"
          autoComplete="off"
          enterKeyHint="done"
          placeholder="Outra (ex.: 0,350 kg)"
        />
        <Button type="submit" variant="soft">
          Usar
        </Button>
      </Form>
    </Sheet>
  );
});

/** Tells whether the text is a valid quantity. "0,0004" isn't, because it rounds to 0. */
function isQuantity(text: string): boolean {
  const quantity = parseQty(text) ?? 0;
  return quantity > 0 && quantity <= maxQuantity;
}
