import { cx, NewBadge, SlidingHighlight, Tooltip } from '@torvi/ui';
import { type RefObject, useEffect, useRef } from 'react';
import { Link } from 'react-router';
import type { NavItem } from '#core/navigation/navItems.ts';
import { CountPill } from './CountPill.tsx';
import { nameWithCount } from './useOpenOrdersCount.ts';

interface SidebarItemProps {
  item: NavItem;
  active: boolean;
  /** Ref to the item that was active before. The bar beside the active item slides from there. */
  lastItem: RefObject<HTMLElement | null>;
  collapsed: boolean;
  badge: number;
}

export function SidebarItem({ item, active, lastItem, collapsed, badge }: SidebarItemProps) {
  const Icon = active || item.emphasis ? item.activeIcon : item.icon;
  const line = useRef<HTMLAnchorElement>(null);
  // Keeps the active item visible, because the menu may be longer than the window.
  useEffect(() => {
    if (active) line.current?.scrollIntoView({ block: 'nearest' });
  }, [active]);
  const link = (
    <Link
      ref={line}
      to={item.to}
      aria-current={active ? 'page' : undefined}
      aria-label={collapsed || badge > 0 ? nameWithCount(item.label, badge) : undefined}
      className={cx(
        'group relative flex h-9 scroll-my-4 items-center gap-2.75 rounded-md text-body pointer-coarse:h-11',
        collapsed ? 'w-11 justify-center' : 'px-2.5',
        active
          ? 'bg-surface font-semibold text-ink shadow-card ring-1 ring-line'
          : item.emphasis
            ? 'font-semibold text-ink hover:bg-surface-2'
            : 'text-ink-2 hover:bg-surface-2 hover:text-ink',
      )}
    >
      {active && (
        <SlidingHighlight
          lastOption={lastItem}
          className={cx(
            'inset-y-2 right-auto w-0.75 rounded-r-full bg-primary',
            collapsed ? '-left-3.5' : '-left-3',
          )}
        />
      )}
      {item.emphasis ? (
        <span className="-mx-0.75 grid size-6.5 shrink-0 place-items-center rounded-sm bg-primary text-on-primary">
          <Icon className="size-4" aria-hidden="true" />
        </span>
      ) : (
        <Icon
          aria-hidden="true"
          className={cx('size-5 shrink-0', active ? 'text-primary-strong' : 'text-ink-3')}
        />
      )}
      {!collapsed && <span className="cut grow">{item.label}</span>}
      {!collapsed && item.isNew && <NewBadge />}
      {collapsed && item.isNew && (
        <span className="absolute top-1.5 right-2 size-2 rounded-full bg-accent ring-2 ring-bg" />
      )}
      <CountPill
        count={badge}
        className={
          collapsed ? 'absolute -top-0.5 -right-0.5 h-4 min-w-4 px-1 text-micro/4' : undefined
        }
      />
    </Link>
  );
  if (!collapsed) return link;
  return (
    <Tooltip content={item.label} side="right">
      {link}
    </Tooltip>
  );
}
