/*
 * Arranges the header for narrow screens: menu button, search field, quick quantity, camera and
 * further actions, with the categories beneath. The search field and categories are passed in
 * ready-made, so this component knows nothing about the search. The status rows for the outbox and
 * unknown codes sit outside the dark `header` but inside the sticky wrapper, so they stay in view
 * with it.
 */
import { Button, IconButton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useHeaderTools } from '#core/page/HeaderTools.ts';
import Barcode from '~icons/ph/barcode';
import { useCartStore } from '../../cart/useCartStore.ts';
import { UnknownCodesAtCounter } from '../../feedback/UnknownCodes.tsx';
import { OutboxStatusRow } from '../../outbox/OutboxStatusRow.tsx';
import type { CounterSheetName } from '../CounterSheets.tsx';
import { MoreActions } from './MoreActions.tsx';

interface NarrowHeaderProps {
  searchField: ReactNode;
  categories: ReactNode;
  onOpen: (sheet: CounterSheetName) => void;
  /**
   * Required here, unlike in `MoreActions`, so the menu in this header has the customer entry.
   */
  onOpenCustomer: () => void;
}

export function NarrowHeader({
  searchField,
  categories,
  onOpen,
  onOpenCustomer,
}: NarrowHeaderProps) {
  // This is text, so it is compared with '1' and not with the number 1. At '1' the button is left
  // out to save room; at '3' it reads "3x" and opens the quantity sheet.
  const quickQuantity = useCartStore((cart) => cart.quickQuantity);
  const { menuButton } = useHeaderTools();
  return (
    <div className="sticky top-0 z-header short:relative">
      <header
        data-theme="dark"
        className="space-y-2 bg-dark pt-[calc(0.5rem+env(safe-area-inset-top))] pb-2.5"
      >
        <h1 className="sr-only">Vender</h1>
        <div className="flex items-center gap-0.5 px-1">
          {menuButton}
          {searchField}
          {quickQuantity !== '1' && (
            <Button
              variant="accent"
              aria-label={`Quantidade rápida: ${quickQuantity} unidades`}
              onClick={() => onOpen('quantity')}
              className="ml-1.5 px-3 tabular-nums"
            >
              {quickQuantity}x
            </Button>
          )}
          <IconButton
            variant="on-dark"
            aria-label="Ler código de barras com a câmera"
            onClick={() => onOpen('camera')}
            className="size-11"
          >
            <Barcode />
          </IconButton>
          <MoreActions onOpen={onOpen} onOpenCustomer={onOpenCustomer} />
        </div>
        {categories}
      </header>
      <OutboxStatusRow onOpen={() => onOpen('outbox')} />
      <UnknownCodesAtCounter />
    </div>
  );
}
