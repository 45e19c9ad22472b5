import { cx, IconButton, Kbd, Tooltip } from '@torvi/ui';
import { useRef } from 'react';
import { useLocation } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import SidebarSimple from '~icons/ph/sidebar-simple';
import { SidebarItem } from './SidebarItem.tsx';
import { StoreSwitcher } from './StoreSwitcher.tsx';
import { useNavSections } from './useNavSections.ts';
import { useOpenOrdersCount } from './useOpenOrdersCount.ts';
import { useShellStore } from './useShellStore.ts';

export function Sidebar() {
  const collapsed = useShellStore((shell) => shell.collapsed);
  const sections = useNavSections();
  const openOrders = useOpenOrdersCount();
  const { pathname } = useLocation();
  const lastItem = useRef<HTMLElement>(null);
  const active = findActiveNavItem(
    pathname,
    sections.flatMap((section) => section.items),
  );

  return (
    <nav aria-label="Menu principal" className="flex h-full flex-col">
      <div
        className={cx(
          'flex shrink-0 items-center pt-3 pb-2',
          collapsed ? 'flex-col gap-2 px-3' : 'pr-2 pl-3',
        )}
      >
        <StoreSwitcher collapsed={collapsed} />
        <CollapseToggle collapsed={collapsed} />
      </div>
      <div className="relative grow overflow-x-hidden overflow-y-auto px-3 pb-4 [scrollbar-width:thin]">
        {sections.map((section, index) => (
          // biome-ignore lint/a11y/useSemanticElements: a fieldset groups form controls, not links
          <div
            key={section.key}
            role="group"
            aria-label={section.label}
            className={cx('grid gap-px', collapsed && 'justify-items-center gap-0.5')}
          >
            {collapsed ? (
              index > 0 && <span className="my-1.5 h-px w-6 bg-line-strong" />
            ) : (
              <span aria-hidden="true" className="px-2.5 pt-3 pb-1 text-caption text-ink-3">
                {section.label}
              </span>
            )}
            {section.items.map((item) => (
              <SidebarItem
                key={item.key}
                item={item}
                active={item === active}
                lastItem={lastItem}
                collapsed={collapsed}
                badge={item.badge === 'orders' ? openOrders : 0}
              />
            ))}
          </div>
        ))}
      </div>
    </nav>
  );
}

function CollapseToggle({ collapsed }: { collapsed: boolean }) {
  const toggle = useShellStore((shell) => shell.toggleCollapsed);
  const label = collapsed ? 'Expandir menu' : 'Recolher menu';
  const tip = (
    <span className="flex items-center gap-2">
      {label} <Kbd>[</Kbd>
    </span>
  );
  return (
    <Tooltip content={tip} side={collapsed ? 'right' : 'bottom'}>
      <IconButton
        size="sm"
        aria-label={label}
        aria-keyshortcuts="["
        onClick={toggle}
        className="text-ink-3 [&_svg]:size-5"
      >
        <SidebarSimple />
      </IconButton>
    </Tooltip>
  );
}
