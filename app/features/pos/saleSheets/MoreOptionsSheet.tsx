/*
 * Lists the less common actions for the current sale and reports which one was chosen. The sheet
 * changes nothing in the cart: it closes itself, then hands the action to the parent, which
 * carries it out. The rows are built from the cart on each render, so they show the delivery type,
 * notes and coupon that are set now.
 */
import { deliveryTypeLabels } from '@torvi/contracts';
import { ListGroup, ListItem, Sheet } from '@torvi/ui';
import type { ReactNode } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import ClipboardText from '~icons/ph/clipboard-text';
import Handbag from '~icons/ph/handbag';
import NotePencil from '~icons/ph/note-pencil';
import Percent from '~icons/ph/percent';
import Ticket from '~icons/ph/ticket';
import Trash from '~icons/ph/trash';
import Truck from '~icons/ph/truck';
import UserCircle from '~icons/ph/user-circle';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

/**
 * Each action appears at most once in the list, because it is also the React key of its row.
 */
export type MoreOptionsAction =
  'delivery' | 'notes' | 'discount' | 'coupon' | 'seller' | 'save-order' | 'conditional' | 'clear';

interface MoreOptionsSheetProps extends SheetControl {
  onAction: (action: MoreOptionsAction) => void;
}

interface SaleOption {
  action: MoreOptionsAction;
  title: string;
  /** Current value in this sale, such as the coupon code. */
  chosen?: string | null;
  /**
   * Takes the place of `chosen` under the title if both are set, and may wrap over several lines.
   */
  explanation?: string;
  icon: ReactNode;
}

/** Delay in milliseconds, so that this sheet closes before the next one opens. */
const leavingMs = 120;

export function MoreOptionsSheet({ open, onOpenChange, onAction }: MoreOptionsSheetProps) {
  const options = useSaleOptions();

  function choose(action: MoreOptionsAction) {
    onOpenChange(false);
    // The parent hears of the choice only after the delay, when `open` may already be false. The
    // timer isn't cancelled if the sheet unmounts, so the action still arrives.
    setTimeout(() => onAction(action), leavingMs);
  }

  return (
    <Sheet open={open} onOpenChange={onOpenChange} size="sm" title="Mais opções">
      <ListGroup inset>
        {options.map(({ action, title, chosen, explanation, icon }) => (
          <ListItem
            key={action}
            leading={icon}
            title={title}
            subtitle={
              explanation ? <span className="whitespace-normal">{explanation}</span> : chosen
            }
            danger={action === 'clear'}
            chevron={action !== 'clear'}
            onClick={() => choose(action)}
          />
        ))}
      </ListGroup>
    </Sheet>
  );
}

function useSaleOptions(): SaleOption[] {
  // One of the two permissions is enough. Without either, the discount row is left out rather than
  // disabled.
  const mayDiscount = usePermission(['sales.discount', 'sales.change_price'], 'any');
  // Separate selectors keep the list from rendering again when other parts of the cart change,
  // such as its lines.
  const deliveryType = useCartStore((cart) => cart.deliveryType);
  const notes = useCartStore((cart) => cart.notes);
  const couponCode = useCartStore((cart) => cart.couponCode);

  const discount: SaleOption = {
    action: 'discount',
    title: 'Adicionar desconto',
    icon: <Percent />,
  };
  // The array order is the order on screen. For the type 'none' the delivery row gets null, so it
  // shows no subtitle. 'clear' comes last and is the only row marked as dangerous and without a
  // chevron.
  return [
    {
      action: 'delivery',
      title: 'Opções de entrega',
      chosen: deliveryType === 'none' ? null : deliveryTypeLabels[deliveryType],
      icon: <Truck />,
    },
    { action: 'notes', title: 'Adicionar observação', chosen: notes, icon: <NotePencil /> },
    ...(mayDiscount ? [discount] : []),
    { action: 'coupon', title: 'Aplicar cupom', chosen: couponCode, icon: <Ticket /> },
    { action: 'seller', title: 'Vendedor(a)', icon: <UserCircle /> },
    {
      action: 'save-order',
      title: 'Salvar como pedido',
      explanation: 'Encomenda para pagar/entregar depois',
      icon: <ClipboardText />,
    },
    {
      action: 'conditional',
      title: 'Condicional (malinha)',
      explanation: 'Cliente leva para provar e devolve o que não quiser',
      icon: <Handbag />,
    },
    { action: 'clear', title: 'Esvaziar carrinho', icon: <Trash /> },
  ];
}
