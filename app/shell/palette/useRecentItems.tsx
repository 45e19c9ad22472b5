import type { PermissionKey } from '@torvi/contracts';
import type { CommandItem } from '@torvi/ui';
import { useMemo } from 'react';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { NAV_EXTRAS } from '#core/navigation/navExtras.ts';
import { isVisible } from '#core/navigation/visibleSections.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { navIconForPath, PALETTE_KIND_ICONS } from './paletteIcons.ts';
import { type PaletteRecent, usePaletteRecents } from './usePaletteRecents.ts';

export function useRecentItems(): CommandItem[] {
  const { permissions } = useMe().membership;
  const { recents, open } = usePaletteRecents();
  return useMemo(
    () =>
      recents
        .filter(({ to }) => mayOpen(to, permissions))
        .map((recent) => ({
          id: `recent:${recent.id}`,
          label: recent.label,
          hint: recent.hint,
          icon: <RecentIcon {...recent} />,
          onSelect: () => open(recent),
        })),
    [recents, permissions, open],
  );
}

/** Tells whether the user may open a path. The user's permissions may have changed since the last visit. */
export function mayOpen(path: string, permissions: readonly PermissionKey[]): boolean {
  const screen = NAV_EXTRAS.find(({ to }) => to === path) ?? findActiveNavItem(path);
  return screen !== undefined && isVisible(screen, permissions);
}

function RecentIcon({ kind, to }: PaletteRecent) {
  const Icon = kind === 'page' ? navIconForPath(to) : PALETTE_KIND_ICONS[kind];
  return <Icon aria-hidden="true" />;
}
