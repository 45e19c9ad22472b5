import type { CommandItem } from '@torvi/ui';
import { useMemo } from 'react';
import { NAV_EXTRAS } from '#core/navigation/navExtras.ts';
import { isVisible } from '#core/navigation/visibleSections.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useNavSections } from '../frame/useNavSections.ts';
import { navIconForPath } from './paletteIcons.ts';
import { usePaletteRecents } from './usePaletteRecents.ts';

/** Returns all screens that the user may open, as entries for the palette. */
export function useScreenItems(): CommandItem[] {
  const { permissions } = useMe().membership;
  const sections = useNavSections();
  const { open } = usePaletteRecents();

  return useMemo(() => {
    const items = sections.flatMap((section) =>
      section.items.map(({ key, ...item }) => ({
        ...item,
        id: `p:${key}`,
        recentId: `page:${key}`,
        hint: section.label,
      })),
    );
    const extras = NAV_EXTRAS.filter((extra) => isVisible(extra, permissions)).map(
      ({ key, ...extra }) => ({ ...extra, id: `x:${key}`, recentId: `extra:${key}` }),
    );
    return [...items, ...extras].map(({ id, recentId, label, hint, keywords, to }) => {
      const Icon = navIconForPath(to);
      return {
        id,
        label,
        hint,
        keywords,
        icon: <Icon aria-hidden="true" />,
        onSelect: () => open({ id: recentId, kind: 'page', label, hint, to }),
      };
    });
  }, [sections, permissions, open]);
}
