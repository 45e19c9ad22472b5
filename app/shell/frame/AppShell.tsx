import { useQueryClient } from '@tanstack/react-query';
import {
  cx,
  isTextEntry,
  late,
  lateSheet,
  loadMenus,
  loadSheets,
  loadToasts,
  loadTooltips,
  useHotkey,
  useIsDesktop,
  usePrefersReducedMotion,
} from '@torvi/ui';
import { type CSSProperties, useEffect, useState } from 'react';
import { Outlet, useLocation } from 'react-router';
import { useHideValuesByDefault } from '#core/money/useHideValuesByDefault.ts';
import { isTopLevelPath } from '#core/navigation/activeNavItem.ts';
import { HeaderToolsProvider } from '#core/page/HeaderTools.ts';
import { whenSettled } from '#core/query/whenSettled.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { BannerStrip } from '../banners/BannerStrip.tsx';
import { NotificationsShortcut } from '../notifications/NotificationsShortcut.tsx';
import { CommandPalette } from '../palette/CommandPalette.tsx';
import { BottomTabs } from './BottomTabs.tsx';
import { MenuButton } from './MenuButton.tsx';
import { Sidebar } from './Sidebar.tsx';
import { UpdatePrompt } from './UpdatePrompt.tsx';
import { useShellStore } from './useShellStore.ts';

const DesktopToolbar = late(
  async () => (await import('./DesktopToolbar.tsx')).DesktopToolbar,
  // As wide as the toolbar, so that the page's own buttons don't move when the toolbar appears.
  <span className="w-78 xl:w-124 2xl:w-132" />,
);

const MenuSheet = lateSheet(async () => (await import('./MenuSheet.tsx')).MenuSheet);

const headerTools = {
  menuButton: <MenuButton />,
  notifications: <NotificationsShortcut />,
  toolbar: <DesktopToolbar />,
};

// Created only once, so that React doesn't render these elements again at each navigation.
const banners = <BannerStrip />;
const menu = <Menu />;
const updatePrompt = <UpdatePrompt />;

/** Shows the frame around all screens for signed-in users, except for the few that need the whole page. */
export function AppShell() {
  const { pathname } = useLocation();
  const isDesktop = useIsDesktop();
  const isCalm = usePrefersReducedMotion();
  const collapsed = useShellStore((shell) => shell.collapsed);
  const toggleCollapsed = useShellStore((shell) => shell.toggleCollapsed);
  const setMenuOpen = useShellStore((shell) => shell.setMenuOpen);
  const canSell = usePermission('sales.create');
  const isTyping = useTextEntryFocused();

  useHideValuesByDefault();
  useHotkey('[', toggleCollapsed, { enabled: isDesktop });
  // biome-ignore lint/correctness/useExhaustiveDependencies: any move to another page closes the menu
  useEffect(() => setMenuOpen(false), [pathname, setMenuOpen]);

  // Loads the code of menus and sheets ahead of time, so that they open at once.
  const cache = useQueryClient();
  useEffect(() => whenSettled(cache, loadOverlays), [cache]);

  const hasTabs = !isDesktop && isTopLevelPath(pathname);
  const showsTabs = hasTabs && !isTyping;
  const raise = canSell ? '1.25rem' : '0px';
  const sidebarWidth = isDesktop ? (collapsed ? 72 : 256) : 0;
  const measures = {
    '--sidebar-width': `${sidebarWidth}px`,
    ...(showsTabs && {
      '--bottom-nav-offset': 'calc(4rem + env(safe-area-inset-bottom))',
      '--bottom-nav-safe': raise,
      '--bottom-nav-raise': raise,
    }),
  } as CSSProperties;
  const sliding = !isCalm && 'duration-200 ease-standard';

  return (
    <HeaderToolsProvider value={headerTools}>
      <a
        href="#conteudo"
        className="fixed top-2 left-2 z-toast -translate-y-20 rounded-lg bg-primary px-4 py-2.5 font-semibold text-on-primary focus:translate-y-0"
      >
        Pular para o conteúdo
      </a>
      <div style={measures}>
        {isDesktop ? (
          <div
            className={cx(
              'fixed inset-y-0 left-0 z-header w-(--sidebar-width) border-r border-line bg-bg',
              sliding && `transition-[width] ${sliding}`,
            )}
          >
            <Sidebar />
          </div>
        ) : (
          menu
        )}
        <div
          className={cx(
            'flex min-h-dvh flex-col pl-(--sidebar-width)',
            sliding && `transition-[padding] ${sliding}`,
          )}
        >
          {banners}
          <main
            id="conteudo"
            tabIndex={-1}
            data-bars-scroll={hasTabs ? '' : undefined}
            className={cx(
              // Page headers leave room for a phone's notch. A banner above the page already leaves this room, so the
              // page moves up by the same height, behind the banner.
              'grow outline-none not-first:-mt-[env(safe-area-inset-top)]',
              hasTabs && 'pb-[calc(4rem+env(safe-area-inset-bottom))] flat:pb-0',
            )}
          >
            <Outlet />
          </main>
          {updatePrompt}
        </div>
        {showsTabs && <BottomTabs />}
        <CommandPalette />
      </div>
    </HeaderToolsProvider>
  );
}

function Menu() {
  const isOpen = useShellStore((shell) => shell.menuOpen);
  const setOpen = useShellStore((shell) => shell.setMenuOpen);
  return <MenuSheet open={isOpen} onOpenChange={setOpen} />;
}

/**
 * Loads the code of toasts, menus and sheets, in case the connection is lost later. Code that fails to load is loaded
 * again when needed.
 */
async function loadOverlays() {
  const overlays = [loadToasts, loadSheets, loadMenus, loadTooltips, MenuSheet.load];
  await Promise.allSettled(overlays.map((load) => load()));
}

/** Tells whether a text field has the focus. On phones, the keyboard then covers half of the screen. */
function useTextEntryFocused(): boolean {
  const [isFocused, setFocused] = useState(false);
  useEffect(() => {
    const update = () => setFocused(isTextEntry(document.activeElement));
    // Delayed, because nothing has the focus for a moment when the user goes from one field to another.
    const updateLater = () => setTimeout(update);
    document.addEventListener('focusin', update);
    document.addEventListener('focusout', updateLater);
    return () => {
      document.removeEventListener('focusin', update);
      document.removeEventListener('focusout', updateLater);
    };
  }, []);
  return isFocused;
}
