import { NAV_ITEMS, type NavIcon } from '#core/navigation/navItems.ts';
import { paths } from '#core/navigation/paths.ts';
import AppWindow from '~icons/ph/app-window';
import Package from '~icons/ph/package';
import type { PaletteRecent } from './usePaletteRecents.ts';

/** Returns the icon of the menu item with exactly this path. All other screens share one icon. */
export function navIconForPath(path: string): NavIcon {
  return NAV_ITEMS.find(({ to }) => to === path)?.icon ?? AppWindow;
}

export const PALETTE_KIND_ICONS: Readonly<Record<PaletteRecent['kind'], NavIcon>> = {
  page: AppWindow,
  product: Package,
  customer: navIconForPath(paths.customers),
  order: navIconForPath(paths.orders),
};
