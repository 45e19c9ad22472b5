import { formatQuantity } from '@torvi/contracts';
import { ActionMenu, Button, IconButton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useHeaderTools } from '#core/page/HeaderTools.ts';
import { usePermission } from '#core/session/usePermission.ts';
import Barcode from '~icons/ph/barcode';
import CloudArrowUp from '~icons/ph/cloud-arrow-up';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import ListBullets from '~icons/ph/list-bullets';
import Package from '~icons/ph/package';
import PlusCircle from '~icons/ph/plus-circle';
import SquaresFour from '~icons/ph/squares-four';
import User from '~icons/ph/user';
import X from '~icons/ph/x';
import { useCartStore } from '../../cart/useCartStore.ts';
import { OutboxStatusRow } from '../../outbox/OutboxStatusRow.tsx';
import { usePosOfflineStatus } from '../../outbox/offlineStatus.ts';
import type { CounterSheetName } from '../CounterSheets.tsx';

interface NarrowHeaderProps {
  searchField: ReactNode;
  categories: ReactNode;
  onOpen: (sheet: CounterSheetName) => void;
  onOpenCustomer: () => void;
}

/** The band that stays above the products on phones and tablets. */
export function NarrowHeader({
  searchField,
  categories,
  onOpen,
  onOpenCustomer,
}: NarrowHeaderProps) {
  const multiplier = useCartStore((cart) => cart.multiplier);
  const { menuButton } = useHeaderTools();
  return (
    <div className="sticky top-0 z-header">
      <header
        data-theme="dark"
        className="space-y-2 bg-dark pt-[calc(0.5rem+env(safe-area-inset-top))] pb-2.5"
      >
        <div className="flex items-center gap-0.5 px-1">
          {menuButton}
          {searchField}
          {multiplier > 1 && (
            <Button
              variant="accent"
              aria-label={`Quantidade rápida: ${formatQuantity(multiplier)} unidades`}
              onClick={() => onOpen('quantity')}
              className="ml-1.5 px-3 tabular-nums"
            >
              {formatQuantity(multiplier)}x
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
    </div>
  );
}

function MoreActions({
  onOpen,
  onOpenCustomer,
}: Pick<NarrowHeaderProps, 'onOpen' | 'onOpenCustomer'>) {
  const view = useCartStore((cart) => cart.view);
  const setView = useCartStore((cart) => cart.setView);
  const multiplier = useCartStore((cart) => cart.multiplier);
  const customer = useCartStore((cart) => cart.customer);
  const canCreate = usePermission('products.manage');
  const hasWaitingSales = usePosOfflineStatus().pending.length > 0;
  const isGrid = view === 'grid';
  return (
    <ActionMenu
      label="Mais ações"
      trigger={
        <IconButton variant="on-dark" badge={hasWaitingSales} className="size-11">
          <DotsThreeVertical />
        </IconButton>
      }
      items={[
        { label: 'Venda avulsa', icon: <PlusCircle />, onSelect: () => onOpen('custom') },
        {
          label: isGrid ? 'Ver em lista' : 'Ver em grade',
          icon: isGrid ? <ListBullets /> : <SquaresFour />,
          onSelect: () => setView(isGrid ? 'list' : 'grid'),
        },
        {
          label: `Quantidade rápida (${formatQuantity(multiplier)}x)`,
          icon: <X />,
          onSelect: () => onOpen('quantity'),
        },
        {
          label: customer ? `Cliente: ${customer.name}` : 'Cliente da venda',
          icon: <User />,
          onSelect: onOpenCustomer,
        },
        {
          label: 'Cadastrar produto',
          icon: <Package />,
          hidden: !canCreate,
          onSelect: () => onOpen('product'),
        },
        {
          label: 'Vendas na fila',
          icon: <CloudArrowUp />,
          hidden: !hasWaitingSales,
          onSelect: () => onOpen('outbox'),
        },
      ]}
    />
  );
}
