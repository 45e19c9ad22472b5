/*
 * Lays out the cart inside a drawer: customer row, cart lines and unknown codes, followed by chips
 * and totals once there are items. The item count comes from the cart store, while the totals
 * arrive as a prop, so the caller must derive them from the same cart or the title and the amounts
 * disagree. The drawer keeps no state of its own: closing, opening another sheet and charging are
 * handed to the parent through callbacks.
 */
import type { SaleTotals } from '@torvi/contracts';
import { Drawer, IconButton } from '@torvi/ui';
import DotsThree from '~icons/ph/dots-three-bold';
import { useCartStore } from '../../cart/useCartStore.ts';
import { cartItemsCount } from '../../cart/useCartTotals.ts';
import { UnknownCodesAtCounter } from '../../feedback/UnknownCodes.tsx';
import type { SaleSheetName } from '../useSellSheet.ts';
import { CartCustomerRow } from './CartCustomerRow.tsx';
import { CartEmptyState } from './CartEmptyState.tsx';
import { CartLineList } from './CartLineList.tsx';
import { CartTotalsPanel } from './CartTotalsPanel.tsx';
import { ChargeButton } from './ChargeButton.tsx';
import { itemsLabel } from './itemsLabel.ts';
import { SaleChips } from './SaleChips.tsx';

interface CartSheetProps {
  open: boolean;
  onClose: () => void;
  totals: SaleTotals;
  /**
   * Receives 'more' from the footer button and 'customer' from the customer row. The chips call it
   * with their own sheet names.
   */
  onOpenSheet: (sheet: SaleSheetName) => void;
  onCheckout: () => void;
}

/** Shows the cart in a drawer, on narrow screens. */
export function CartSheet({ open, onClose, totals, onOpenSheet, onCheckout }: CartSheetProps) {
  // Zero is the empty case: the title loses its count, the options button is disabled, and the
  // chips, totals and swipe hint are left out.
  const count = useCartStore((cart) => cartItemsCount(cart.lines));
  return (
    <Drawer
      open={open}
      onOpenChange={(isOpen) => !isOpen && onClose()}
      title={count > 0 ? `Carrinho · ${itemsLabel(count)}` : 'Carrinho'}
      footer={
        <div className="flex gap-2.5">
          <IconButton
            variant="outline"
            aria-label="Mais opções"
            disabled={count === 0}
            onClick={() => onOpenSheet('more')}
            className="size-14 rounded-2xl"
          >
            <DotsThree />
          </IconButton>
          <ChargeButton totalCents={totals.totalCents} onCheckout={onCheckout} />
        </div>
      }
    >
      <div className="-mx-5">
        <CartCustomerRow onOpen={() => onOpenSheet('customer')} />
        <div className="border-y border-line">
          <CartLineList inSheet empty={<CartEmptyState desktop={false} />} />
        </div>
        <UnknownCodesAtCounter />
        {count > 0 && (
          <>
            <SaleChips onOpenSheet={onOpenSheet} />
            <CartTotalsPanel totals={totals} />
            <p className="hidden text-center text-caption text-ink-3 pointer-coarse:block">
              Arraste um item para a esquerda para remover.
            </p>
          </>
        )}
      </div>
    </Drawer>
  );
}
