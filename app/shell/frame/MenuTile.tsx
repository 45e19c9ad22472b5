import { cx } from '@torvi/ui';
import { Link } from 'react-router';
import type { NavItem } from '#core/navigation/navItems.ts';
import { CountPill } from './CountPill.tsx';
import { nameWithCount } from './useOpenOrdersCount.ts';

interface MenuTileProps {
  item: NavItem;
  active: boolean;
  badge: number;
  onClick: () => void;
}

export function MenuTile({ item, active, badge, onClick }: MenuTileProps) {
  const Icon = active || item.emphasis ? item.activeIcon : item.icon;
  return (
    <Link
      to={item.to}
      onClick={onClick}
      aria-current={active ? 'page' : undefined}
      aria-label={nameWithCount(item.label, badge) + (item.isNew ? ', novo' : '')}
      className="group grid content-start justify-items-center gap-1.5 rounded-lg p-1 text-center"
    >
      <span
        className={cx(
          'relative grid size-13 place-items-center rounded-xl transition-transform duration-press group-active:scale-94',
          item.emphasis
            ? 'bg-primary text-on-primary'
            : active
              ? 'bg-primary-soft text-primary-strong'
              : 'bg-surface-2 text-ink-2',
        )}
      >
        <Icon aria-hidden="true" className="size-6" />
        <CountPill
          count={badge}
          className="absolute -top-1 -right-1.5 bg-danger-solid text-on-danger"
        />
        {item.isNew && (
          <span className="absolute -top-1.5 -right-2 rounded-full bg-accent px-1.5 text-micro/4 font-semibold tracking-normal text-on-accent">
            Novo
          </span>
        )}
      </span>
      <span className="line-clamp-2 text-caption leading-4 text-ink-2 group-aria-[current=page]:font-semibold group-aria-[current=page]:text-ink">
        {item.label}
      </span>
    </Link>
  );
}
