/*
 * Sets the quantity of a cart line in the store, and leaves removal to the parent.
 */
import { posGoodsName } from '@torvi/contracts';
import { QuantityStepper } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { CartLine } from '../../cart/sale.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import { warnStockShortfall } from '../../feedback/warnStockShortfall.ts';

interface CartLineStepperProps {
  line: CartLine;
  onRemove: (key: string) => void;
}

export function CartLineStepper({ line, onRemove }: CartLineStepperProps) {
  const { allowNegativeStock } = useMe().company.settings.sales;
  const setQuantity = useCartStore((cart) => cart.setQuantity);
  return (
    <QuantityStepper
      label={`Quantidade de ${posGoodsName(line)}`}
      min={1}
      value={line.quantity}
      onChange={(quantity) => {
        setQuantity(line.key, quantity);
        // `line` still holds the quantity from before the change. Going from 2 to 3 checks the
        // stock for 3, while going from 3 to 2 needs no warning. The copy carries the new
        // quantity, since the prop doesn't have it yet.
        if (quantity > line.quantity) warnStockShortfall({ ...line, quantity }, allowNegativeStock);
      }}
      onRemove={() => onRemove(line.key)}
      removeLabel={`Remover ${posGoodsName(line)}`}
    />
  );
}
