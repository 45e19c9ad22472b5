/*
 * Collects secondary actions of the sales screen in one menu. Most entries ask the parent to open
 * a sheet by name, while the view entry writes straight to the cart store. Entries that don't
 * apply are marked as hidden rather than left out of the array, and labels reflect the current
 * sale.
 */
import { ActionMenu, cx, IconButton } from '@torvi/ui';
import { usePermission } from '#core/session/usePermission.ts';
import CloudArrowUp from '~icons/ph/cloud-arrow-up';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import ListBullets from '~icons/ph/list-bullets';
import Package from '~icons/ph/package';
import PlusCircle from '~icons/ph/plus-circle';
import SquaresFour from '~icons/ph/squares-four';
import User from '~icons/ph/user';
import X from '~icons/ph/x';
import { useCartStore } from '../../cart/useCartStore.ts';
import { usePosOfflineStatus } from '../../outbox/offlineStatus.ts';
import type { CounterSheetName } from '../CounterSheets.tsx';

interface MoreActionsProps {
  onOpen: (sheet: CounterSheetName) => void;
  /**
   * Opens the customer list. Undefined: the menu has no entry for this, because the cart next to the menu already has a
   * button.
   */
  onOpenCustomer?: (() => void) | undefined;
  className?: string | undefined;
}

/** Shows a menu with the actions that don't fit into the header. */
export function MoreActions({ onOpen, onOpenCustomer, className }: MoreActionsProps) {
  const view = useCartStore((cart) => cart.view);
  const setView = useCartStore((cart) => cart.setView);
  const quickQuantity = useCartStore((cart) => cart.quickQuantity);
  const customer = useCartStore((cart) => cart.customer);
  // Decides whether the entry for registering a product is offered.
  const canCreate = usePermission('products.manage');
  // Drives two things together: the badge on the trigger and the entry that opens the queue. The
  // badge thus tells the user that the menu has something waiting.
  const hasWaitingSales = usePosOfflineStatus().pending.length > 0;
  const isGrid = view === 'grid';
  return (
    <ActionMenu
      label="Mais ações"
      trigger={
        <IconButton variant="on-dark" badge={hasWaitingSales} className={cx('size-11', className)}>
          <DotsThreeVertical />
        </IconButton>
      }
      items={[
        { label: 'Venda avulsa', icon: <PlusCircle />, onSelect: () => onOpen('custom') },
        {
          label: isGrid ? 'Ver em lista' : 'Ver em grade',
          icon: isGrid ? <ListBullets /> : <SquaresFour />,
          // The label and icon announce the view that a tap leads to, not the current one: in the
          // grid, the entry reads 'Ver em lista' and sets 'list'. Change all three together.
          onSelect: () => setView(isGrid ? 'list' : 'grid'),
        },
        {
          label: `Quantidade rápida (${quickQuantity}x)`,
          icon: <X />,
          onSelect: () => onOpen('quantity'),
        },
        {
          label: customer ? `Cliente: ${customer.name}` : 'Cliente da venda',
          icon: <User />,
          hidden: !onOpenCustomer,
          // The entry is hidden when there is no callback, but its handler is still created, hence
          // the optional call.
          onSelect: () => onOpenCustomer?.(),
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
