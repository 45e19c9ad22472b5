import { hasAnyPermission, type PermissionKey } from '@torvi/contracts';
import { NAV_SECTIONS, type NavSection } from './navItems.ts';

/** Returns the menu sections, with only the items that a user with these permissions may see. */
export function visibleSections(permissions: readonly PermissionKey[]): NavSection[] {
  return NAV_SECTIONS.map((section) => ({
    ...section,
    items: section.items.filter((item) => isVisible(item, permissions)),
  })).filter((section) => section.items.length > 0);
}

export function isVisible(
  { perm }: { perm?: readonly PermissionKey[] },
  permissions: readonly PermissionKey[],
): boolean {
  return !perm || hasAnyPermission(permissions, perm);
}
