import { useMemo } from 'react';
import type { NavSection } from '#core/navigation/navItems.ts';
import { visibleSections } from '#core/navigation/visibleSections.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Returns the menu sections, with only the items that the user has permission for. */
export function useNavSections(): NavSection[] {
  const { permissions } = useMe().membership;
  return useMemo(() => visibleSections(permissions), [permissions]);
}
