/*
 * Draws the dark bar above the products: search and action buttons in the first row, outbox status
 * and categories in the second. The search field and the categories arrive as finished nodes, so
 * their state stays with the caller. The view and the quick quantity come from the cart store, one
 * selector per value, so that unrelated cart changes don't re-render the header. The buttons open
 * nothing themselves but pass a sheet name such as 'camera' to `onOpen`. Wide and narrow layouts
 * are both rendered, and container queries at 44rem of the header's own width, not the window's,
 * decide which one is visible.
 */
import { Button, IconButton, Tooltip } from '@torvi/ui';
import type { ReactNode } from 'react';
import Barcode from '~icons/ph/barcode';
import Plus from '~icons/ph/plus';
import { useCartStore } from '../../cart/useCartStore.ts';
import { OutboxStatusPill } from '../../outbox/OutboxStatusPill.tsx';
import type { CounterSheetName } from '../CounterSheets.tsx';
import { MoreActions } from './MoreActions.tsx';
import { ProductViewSwitch } from './ProductViewSwitch.tsx';

interface WideHeaderProps {
  searchField: ReactNode;
  categories: ReactNode;
  onOpen: (sheet: CounterSheetName) => void;
}

/**
 * Shows the search, categories and actions above the products on wide screens. If the header is too narrow, most
 * actions move into a menu, so that the search field keeps its width.
 */
export function WideHeader({ searchField, categories, onOpen }: WideHeaderProps) {
  const view = useCartStore((cart) => cart.view);
  const setView = useCartStore((cart) => cart.setView);
  const quickQuantity = useCartStore((cart) => cart.quickQuantity);
  // The store keeps this quantity as text, so it is compared with '1' and not with the number 1.
  const isPlain = quickQuantity === '1';
  // Placed twice below, but never visible twice: from 44rem on among the actions, and under that
  // width in the second row, there only if the quantity isn't '1'. With '3', a narrow header
  // therefore still shows "3x", as a reminder of what the next product will get.
  const quickButton = (
    <Tooltip content="Quantidade rápida: vale para o próximo produto" side="bottom">
      <Button
        variant={isPlain ? 'on-dark' : 'accent'}
        aria-label={`Quantidade rápida: ${quickQuantity} ${isPlain ? 'unidade' : 'unidades'}`}
        onClick={() => onOpen('quantity')}
        className="px-3.5 tabular-nums"
      >
        {quickQuantity}x
      </Button>
    </Tooltip>
  );
  return (
    <header data-theme="dark" className="@container space-y-3 bg-dark py-3">
      <div className="flex items-center gap-2 px-5">
        {searchField}
        <Tooltip content="Ler código com a câmera" side="bottom">
          <IconButton
            variant="on-dark"
            aria-label="Ler código de barras com a câmera"
            onClick={() => onOpen('camera')}
            className="size-11 rounded-lg bg-dark-2 hover:bg-dark-3"
          >
            <Barcode />
          </IconButton>
        </Tooltip>
        <div className="hidden shrink-0 items-center gap-2 @min-[44rem]:flex">
          <ProductViewSwitch value={view} onChange={setView} />
          {quickButton}
          <Tooltip content="Valor sem produto cadastrado" side="bottom">
            <Button
              variant="on-dark"
              leftIcon={<Plus aria-hidden="true" />}
              onClick={() => onOpen('custom')}
              className="px-4"
            >
              Venda avulsa
            </Button>
          </Tooltip>
        </div>
        <div className="shrink-0 @min-[44rem]:hidden">
          <MoreActions onOpen={onOpen} className="rounded-lg bg-dark-2 hover:bg-dark-3" />
        </div>
      </div>
      <div className="flex items-center *:not-last:ml-5">
        {!isPlain && <div className="shrink-0 @min-[44rem]:hidden">{quickButton}</div>}
        <OutboxStatusPill onOpen={() => onOpen('outbox')} />
        <div className="min-w-0 grow">{categories}</div>
      </div>
    </header>
  );
}
