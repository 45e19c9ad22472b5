import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import { IconButton, type IconButtonProps } from '../buttons/IconButton.tsx';
import { ActionMenu } from './ActionMenu.tsx';
import type { ActionMenuProps } from './ActionMenuPanel.tsx';

interface RowMenuProps
  extends Pick<ActionMenuProps, 'label' | 'items'>,
    Pick<IconButtonProps, 'variant' | 'size' | 'disabled' | 'className'> {}

/** Shows a button with three dots that opens a menu of further actions for a row. */
export function RowMenu({ label, items, ...button }: RowMenuProps) {
  const trigger = (
    <IconButton {...button}>
      <DotsThreeVertical />
    </IconButton>
  );
  return <ActionMenu label={label} items={items} trigger={trigger} />;
}
