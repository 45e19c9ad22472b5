import { Button, Input, ignoreScannedEnter, Sheet } from '@torvi/ui';
import { type SubmitEvent, useState } from 'react';
import { parseQty } from '#features/products/shared/quantities.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

const commonQuantities = [1, 2, 3, 4, 5, 6, 10, 12];
/** More than this of one article can't be sold. */
const maxQuantity = 1_000_000;

/** How many of the next product go into the sale. */
export function QuickQuantitySheet({ open, onOpenChange }: SheetControl) {
  const multiplier = useCartStore((cart) => cart.multiplier);
  const setMultiplier = useCartStore((cart) => cart.setMultiplier);
  const [text, setText] = useState('');

  function choose(quantity: number) {
    setMultiplier(quantity);
    onOpenChange(false);
  }

  function submit(event: SubmitEvent) {
    event.preventDefault();
    const quantity = readQuickQuantity(text);
    if (quantity !== null) choose(quantity);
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
            variant={quantity === multiplier ? 'primary' : 'outline'}
            aria-pressed={quantity === multiplier}
            className="px-0 tabular-nums"
            onClick={() => choose(quantity)}
          >
            {quantity}x
          </Button>
        ))}
      </div>
      <form onSubmit={submit} onKeyDown={ignoreScannedEnter} className="mt-4 flex gap-2">
        <Input
          aria-label="Outra quantidade"
          inputMode="decimal"
          autoComplete="off"
          enterKeyHint="done"
          placeholder="Outra (ex.: 0,350 kg)"
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
        <Button type="submit" variant="soft">
          Usar
        </Button>
      </form>
    </Sheet>
  );
}

/** "0,350" → 0.35. Null for what can't be sold, also for what rounds to nothing, such as "0,0004". */
function readQuickQuantity(text: string): number | null {
  const quantity = parseQty(text);
  return quantity !== null && quantity > 0 && quantity <= maxQuantity ? quantity : null;
}
