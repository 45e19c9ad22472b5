/*
 * Renders the button that starts the checkout, with the amount to charge inside it. Whether it is
 * enabled depends on the items in the cart store, while the amount comes from the caller.
 */
import { formatMoney } from '@torvi/contracts';
import { Button, type ButtonSize, Kbd } from '@torvi/ui';
import { fitAmount } from '#core/money/fitAmount.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import { cartItemsCount } from '../../cart/useCartTotals.ts';
import { JudgedTotal } from '../../saleSheets/JudgedTotal.tsx';

interface ChargeButtonProps {
  totalCents: number;
  onCheckout: () => void;
  /** Keyboard shortcut to display, such as "F8". */
  shortcut?: string | undefined;
  size?: ButtonSize | undefined;
}

export function ChargeButton({ totalCents, onCheckout, shortcut, size = 'xl' }: ChargeButtonProps) {
  // The test is on items, not on the amount, so a cart that a discount brings down to 0 cents can
  // still be charged. An empty cart disables the button and hides the amount.
  const hasItems = useCartStore((cart) => cartItemsCount(cart.lines) > 0);
  return (
    <Button block size={size} disabled={!hasItems} onClick={onCheckout}>
      Cobrar
      {hasItems && (
        <span className="@container min-w-0 grow text-right font-figures text-figure-lg whitespace-nowrap tabular-nums">
          <JudgedTotal>
            <span style={fitAmount(formatMoney(totalCents))}>{formatMoney(totalCents)}</span>
          </JudgedTotal>
        </span>
      )}
      {shortcut && (
        <Kbd className="border-0 bg-dark/25 text-on-primary max-lg:hidden">{shortcut}</Kbd>
      )}
    </Button>
  );
}
