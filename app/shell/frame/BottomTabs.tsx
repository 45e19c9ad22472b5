import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link, useLocation } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { NAV_ITEMS, type NavItem } from '#core/navigation/navItems.ts';
import SquaresFour from '~icons/ph/squares-four';
import SquaresFourFill from '~icons/ph/squares-four-fill';
import { CountPill } from './CountPill.tsx';
import { useNavSections } from './useNavSections.ts';
import { nameWithCount, useOpenOrdersCount } from './useOpenOrdersCount.ts';
import { useShellStore } from './useShellStore.ts';

const itemWithKey = (key: string) => NAV_ITEMS.find((item) => item.key === key);
const tabItems = ['inicio', 'pedidos', 'vender', 'produtos'].flatMap(
  (key) => itemWithKey(key) ?? [],
);

/** Shows the tab bar of narrow layouts: the four most used screens, and the menu. */
export function BottomTabs() {
  const { pathname } = useLocation();
  const menuOpen = useShellStore((shell) => shell.menuOpen);
  const setMenuOpen = useShellStore((shell) => shell.setMenuOpen);
  const openOrders = useOpenOrdersCount();
  const visible = useNavSections().flatMap((section) => section.items);

  const activeKey = findActiveNavItem(pathname)?.key;
  const isMore = menuOpen || !tabItems.some(({ key }) => key === activeKey && key !== 'vender');

  return (
    <nav
      aria-label="Navegação rápida"
      className="fixed inset-x-0 bottom-0 z-bar border-t border-line bg-surface pb-[env(safe-area-inset-bottom)] flat:static"
    >
      <div className="mx-auto flex h-16 max-w-128">
        {tabItems
          .filter((item) => visible.includes(item))
          .map((item) =>
            item.emphasis ? (
              <SellTab key={item.key} item={item} />
            ) : (
              <LinkTab
                key={item.key}
                item={item}
                active={!menuOpen && item.key === activeKey}
                badge={item.badge === 'orders' ? openOrders : 0}
              />
            ),
          )}
        <button
          type="button"
          aria-expanded={menuOpen}
          aria-haspopup="dialog"
          onClick={() => setMenuOpen(true)}
          className={tabClasses}
          data-active={isMore || undefined}
        >
          <TabFace
            active={isMore}
            icon={isMore ? <SquaresFourFill /> : <SquaresFour />}
            label="Mais"
          />
        </button>
      </div>
    </nav>
  );
}

const tabClasses =
  'group relative grid flex-1 content-center justify-items-center gap-0.5 text-micro tracking-normal -outline-offset-4';

interface LinkTabProps {
  item: NavItem;
  active: boolean;
  badge: number;
}

function LinkTab({ item, active, badge }: LinkTabProps) {
  const Icon = active ? item.activeIcon : item.icon;
  return (
    <Link
      to={item.to}
      aria-current={active ? 'page' : undefined}
      aria-label={nameWithCount(item.label, badge)}
      className={tabClasses}
    >
      <TabFace active={active} icon={<Icon />} label={item.label} badge={badge} />
    </Link>
  );
}

interface TabFaceProps {
  active: boolean;
  icon: ReactNode;
  label: string;
  badge?: number;
}

function TabFace({ active, icon, label, badge = 0 }: TabFaceProps) {
  return (
    <>
      <span
        aria-hidden="true"
        className={cx(
          'relative grid h-7 w-13 place-items-center rounded-full transition-[background-color,scale] duration-fast group-active:scale-94 [&>svg]:size-5.5',
          active ? 'bg-primary-soft text-primary-strong' : 'text-ink-3',
        )}
      >
        {icon}
        <CountPill
          count={badge}
          className="absolute -top-1 right-1.5 h-4.5 min-w-4.5 bg-danger-solid px-1 text-micro/4.5 text-on-danger"
        />
      </span>
      <span className={active ? 'font-bold text-ink' : 'font-medium text-ink-3'}>{label}</span>
    </>
  );
}

/** Shows the tab for selling, the shop's main task. Its button is raised above the bar. */
function SellTab({ item }: { item: NavItem }) {
  const Icon = item.activeIcon;
  return (
    <Link to={item.to} aria-label={item.label} className={cx(tabClasses, 'content-end pb-2')}>
      <span className="absolute -top-5 grid size-14 place-items-center rounded-full bg-primary text-on-primary shadow-primary ring-4 ring-surface transition-transform duration-fast group-active:scale-94">
        <Icon aria-hidden="true" className="size-6.5" />
      </span>
      <span className="font-bold text-ink">{item.label}</span>
    </Link>
  );
}
