/*
 * Renders the button that opens the menu of manual movements. The chosen kind goes to onMove; what
 * happens next is up to the parent.
 */
import { ActionMenu, Button } from '@torvi/ui';
import { useHeaderTone } from '#core/page/headerTone.ts';
import Plus from '~icons/ph/plus-bold';
import type { ManualMovementKind } from '../../shared/movements/manualMovements.ts';
import { movementMenuItems } from '../../shared/movements/movementMenuItems.tsx';

interface MovementMenuButtonProps {
  onMove: (type: ManualMovementKind) => void;
}

export function MovementMenuButton({ onMove }: MovementMenuButtonProps) {
  // The button needs another variant on a dark header to stay visible.
  const isDark = useHeaderTone() === 'dark';
  return (
    <ActionMenu
      label="Nova movimentação"
      trigger={
        <Button size="sm" variant={isDark ? 'on-dark' : 'primary'} leftIcon={<Plus />}>
          Movimentar
        </Button>
      }
      items={movementMenuItems(onMove)}
    />
  );
}
