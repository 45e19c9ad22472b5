import { ActionMenu, type ActionMenuItem, IconButton, useIsDesktop } from '@torvi/ui';
import DotsThree from '~icons/ph/dots-three-bold';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import { useHeaderTone } from './headerTone.ts';

interface OverflowMenuProps {
  /** Entries that are hidden take the separators beside them along. */
  items: readonly ActionMenuItem[];
  label?: string | undefined;
  disabled?: boolean | undefined;
}

/** What a page offers beside its main actions, at the end of its header. */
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

/** Separators only stand between entries. */
export function shownItems(items: readonly ActionMenuItem[]): ActionMenuItem[] {
  return items
    .filter((item) => item === 'separator' || !item.hidden)
    .filter((item, at, all) => {
      const next = all[at + 1];
      const isBetween = all.slice(0, at).some((each) => each !== 'separator');
      return item !== 'separator' || (isBetween && next !== undefined && next !== 'separator');
    });
}
