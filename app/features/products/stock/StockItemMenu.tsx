/*
 * Builds the action menu of one stock item from the user's two permissions and from whether the
 * item's stock is managed. Nothing is changed here: movements and the start of stock control go to
 * callbacks of the parent, and the other entries navigate.
 */
import type { StockItem } from '@torvi/contracts';
import { type ActionMenuItem, RowMenu } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { usePermission } from '#core/session/usePermission.ts';
import ClockCounterClockwise from '~icons/ph/clock-counter-clockwise';
import Package from '~icons/ph/package';
import PencilSimple from '~icons/ph/pencil-simple';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import { movementMenuItems } from '../shared/movements/movementMenuItems.tsx';
import { historyPath } from './stockLines.ts';

export interface StockItemActions {
  onMove: (item: StockItem, type: ManualMovementKind) => void;
  onStartCounting: (item: StockItem) => void;
}

interface StockItemMenuProps extends StockItemActions {
  item: StockItem;
  /** Label of the menu button for screen readers. */
  label: string;
}

/** Shows the menu with actions for a stock item. Shows nothing to users who may only view the stock. */
export function StockItemMenu({ item, label, onMove, onStartCounting }: StockItemMenuProps) {
  // The hooks must stay above the early return, because React needs the same hooks in the same
  // order on every render.
  const navigate = useNavigate();
  const canMove = usePermission('stock.manage');
  const canEdit = usePermission('products.manage');
  if (!canMove && !canEdit) return null;

  const start: ActionMenuItem = {
    label: 'Ativar controle de estoque',
    icon: <Package />,
    onSelect: () => onStartCounting(item),
  };
  // Without managed stock there is no balance to move, so the one entry offered is to start the
  // control. The separator is added together with these entries, so a user with just
  // products.manage gets no menu that begins with a separator.
  const changes: ActionMenuItem[] = item.manageStock
    ? movementMenuItems((type) => onMove(item, type))
    : [start];

  return (
    <RowMenu
      label={label}
      items={[
        ...(canMove ? [...changes, 'separator' as const] : []),
        {
          label: 'Histórico de movimentações',
          icon: <ClockCounterClockwise />,
          hidden: !item.manageStock,
          // This entry is hidden for an item without managed stock, as are the movements above.
          onSelect: () => navigate(historyPath(item)),
        },
        {
          label: canEdit ? 'Editar produto' : 'Ver produto',
          icon: <PencilSimple />,
          // Both labels lead to the same page; the permission changes the wording alone.
          onSelect: () => navigate(paths.productStock(item.productId)),
        },
      ]}
    />
  );
}
