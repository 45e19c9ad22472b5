/*
 * Arranges the current sale in a column, from the customer at the top to the charge button at the
 * bottom. Lines and count come from the cart store, but the totals come from the parent, which
 * shares them with other parts of the page. Sheets and payment are opened through callbacks, so
 * the panel keeps no state of its own.
 */
import type { SaleTotals } from '@torvi/contracts';
import { IconButton, Tooltip } from '@torvi/ui';
import DotsThree from '~icons/ph/dots-three-bold';
import { useCartStore } from '../../cart/useCartStore.ts';
import { cartItemsCount } from '../../cart/useCartTotals.ts';
import { UnknownCodesAtCounter } from '../../feedback/UnknownCodes.tsx';
import type { SaleSheetName } from '../useSellSheet.ts';
import { CartCountBadge } from './CartCountBadge.tsx';
import { CartCustomerRow } from './CartCustomerRow.tsx';
import { CartEmptyState } from './CartEmptyState.tsx';
import { CartLineList } from './CartLineList.tsx';
import { CartTotalsPanel } from './CartTotalsPanel.tsx';
import { ChargeButton } from './ChargeButton.tsx';
import { SaleChips } from './SaleChips.tsx';

interface CartPanelProps {
  totals: SaleTotals;
  onOpenSheet: (sheet: SaleSheetName) => void;
  onCheckout: () => void;
}

/** Shows the cart beside the products, on wide screens. */
export function CartPanel({ totals, onOpenSheet, onCheckout }: CartPanelProps) {
  // At 0, the menu is disabled and the chips and totals are left out. The customer row and the
  // charge button remain.
  const count = useCartStore((cart) => cartItemsCount(cart.lines));
  // Among these parts, the list takes the free height and scrolls. `min-h-0` lets it become
  // shorter than its content; without it, a long sale would push the charge button out of view.
  // The box around that button drops its top padding when it directly follows a `dl`.
  return (
    <aside
      aria-label="Venda atual"
      className="flex min-h-0 flex-col border-l border-line bg-surface"
    >
      <header className="flex h-14 shrink-0 items-center gap-2 pt-1 pr-3 pl-5">
        <h1 className="text-title font-semibold">Venda atual</h1>
        <CartCountBadge count={count} />
        <Tooltip content="Mais opções" side="bottom">
          <IconButton
            aria-label="Mais opções"
            disabled={count === 0}
            onClick={() => onOpenSheet('more')}
            className="ml-auto"
          >
            <DotsThree />
          </IconButton>
        </Tooltip>
      </header>
      <CartCustomerRow shortcut="F4" onOpen={() => onOpenSheet('customer')} />
      <div className="min-h-0 grow overflow-y-auto border-y border-line">
        <CartLineList empty={<CartEmptyState desktop />} />
      </div>
      <UnknownCodesAtCounter className="shrink-0" />
      {count > 0 && (
        <>
          <SaleChips shortcuts onOpenSheet={onOpenSheet} />
          <CartTotalsPanel totals={totals} />
        </>
      )}
      <div className="shrink-0 px-5 pb-5 not-[dl+*]:pt-4">
        <ChargeButton shortcut="F8" totalCents={totals.totalCents} onCheckout={onCheckout} />
      </div>
    </aside>
  );
}
