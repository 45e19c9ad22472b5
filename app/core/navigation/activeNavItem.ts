import { NAV_ITEMS, type NavItem } from './navItems.ts';
import { paths } from './paths.ts';

/** Returns the menu item that a path belongs to: the one with the longest matching path. */
export function findActiveNavItem(
  path: string,
  items: readonly NavItem[] = NAV_ITEMS,
): NavItem | undefined {
  const wanted = withoutTrailingSlash(path);
  return items
    .filter(({ to }) => wanted === to || wanted.startsWith(`${to}/`))
    .reduce<NavItem | undefined>(
      (best, item) => (best && best.to.length >= item.to.length ? best : item),
      undefined,
    );
}

/** Tells whether a page shows the bottom tabs and the notifications button. The sales screen has no room for them. */
export function isTopLevelPath(path: string): boolean {
  const wanted = withoutTrailingSlash(path);
  if (wanted === paths.sell) return false;
  return wanted === paths.notifications || NAV_ITEMS.some((item) => item.to === wanted);
}

function withoutTrailingSlash(path: string): string {
  return path.length > 1 ? path.replace(/\/+$/, '') : path;
}
