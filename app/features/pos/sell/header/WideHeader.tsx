import { formatQuantity } from '@torvi/contracts';
import { Button, IconButton, Tooltip } from '@torvi/ui';
import type { ReactNode } from 'react';
import Barcode from '~icons/ph/barcode';
import Plus from '~icons/ph/plus';
import { useCartStore } from '../../cart/useCartStore.ts';
import { OutboxStatusPill } from '../../outbox/OutboxStatusPill.tsx';
import type { CounterSheetName } from '../CounterSheets.tsx';
import { ProductViewSwitch } from './ProductViewSwitch.tsx';

interface WideHeaderProps {
  searchField: ReactNode;
  categories: ReactNode;
  onOpen: (sheet: CounterSheetName) => void;
}

/** The band above the products on wide screens. */
export function WideHeader({ searchField, categories, onOpen }: WideHeaderProps) {
  const view = useCartStore((cart) => cart.view);
  const setView = useCartStore((cart) => cart.setView);
  const multiplier = useCartStore((cart) => cart.multiplier);
  const quantity = formatQuantity(multiplier);
  return (
    <header data-theme="dark" className="space-y-3 bg-dark py-3">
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
        <ProductViewSwitch value={view} onChange={setView} />
        <Tooltip content="Quantidade rápida: vale para o próximo produto" side="bottom">
          <Button
            variant={multiplier > 1 ? 'accent' : 'on-dark'}
            aria-label={`Quantidade rápida: ${quantity} ${multiplier === 1 ? 'unidade' : 'unidades'}`}
            onClick={() => onOpen('quantity')}
            className="px-3.5 tabular-nums"
          >
            {quantity}x
          </Button>
        </Tooltip>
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
        <OutboxStatusPill onOpen={() => onOpen('outbox')} />
      </div>
      {categories}
    </header>
  );
}
