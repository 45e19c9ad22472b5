import { ActionMenu, type ActionMenuItem, IconButton, useIsDesktop } from '@torvi/ui';
import DotsThree from '~icons/ph/dots-three-bold';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import { useHeaderTone } from './headerTone.ts';

interface OverflowMenuProps {
  /** Entries of the menu. Separators are shown only between two visible entries. */
  items: readonly ActionMenuItem[];
  label?: string | undefined;
  disabled?: boolean | undefined;
}

/** Shows a menu with the page's less important actions, at the end of the page header. */
export function OverflowMenu({ items, label = 'Mais opções', disabled }: OverflowMenuProps) {
  const isDark = useHeaderTone() === 'dark';
  const isDesktop = useIsDesktop();
  const shown = shownItems(items);
  if (shown.length === 0) return null;
  return (
    <ActionMenu
      label={label}
      items={shown}
      trigger={
        <IconButton variant={isDark ? 'on-dark' : 'ghost'} disabled={disabled}>
          {isDesktop ? <DotsThree /> : <DotsThreeVertical />}
        </IconButton>
      }
    />
  );
}

/** Returns the visible entries, with separators only between two of them. */
export function shownItems(items: readonly ActionMenuItem[]): ActionMenuItem[] {
  return items
    .filter((item) => item === 'separator' || !item.hidden)
    .filter((item, at, all) => {
      const next = all[at + 1];
      const isBetween = all.slice(0, at).some((each) => each !== 'separator');
      return item !== 'separator' || (isBetween && next !== undefined && next !== 'separator');
    });
}
