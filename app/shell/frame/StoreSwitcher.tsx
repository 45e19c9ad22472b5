import { firstName } from '@torvi/contracts';
import { ActionMenu, Avatar, cx, Tooltip } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import CaretUpDown from '~icons/ph/caret-up-down';
import { useStoreMenuItems } from './useStoreMenuItems.tsx';

/** Shows the current store at the top of the sidebar. A click opens a menu, for example to switch to another store. */
export function StoreSwitcher({ collapsed }: { collapsed: boolean }) {
  const { company, user } = useMe();
  const items = useStoreMenuItems();
  const isMenu = items.length > 0;

  const block = (
    <>
      <Avatar name={company.name} src={company.logoUrl} size={34} />
      {!collapsed && (
        // As high as the logo. If the store's name takes two lines, there is no room for the user's name.
        <span className="h-8.5 min-w-0 grow overflow-hidden text-left leading-4.25">
          <span className="line-clamp-2 wrap-anywhere font-semibold">{company.name}</span>
          <span className="cut block text-caption leading-4.25 text-ink-3">
            {firstName(user.name)}
          </span>
        </span>
      )}
      {!collapsed && isMenu && (
        <CaretUpDown aria-hidden="true" className="-mr-1 -ml-2 size-5 shrink-0 text-ink-3" />
      )}
    </>
  );
  const classes = cx(
    'flex min-w-0 items-center gap-2.5 rounded-lg p-1.5',
    !collapsed && 'grow pr-1',
    isMenu && 'transition-colors duration-fast hover:bg-surface-2',
  );
  if (!isMenu) return <div className={classes}>{block}</div>;

  const trigger = (
    <button type="button" className={classes}>
      {block}
    </button>
  );
  const menu = (
    <ActionMenu
      align="start"
      label={`Loja: ${company.name}. Abrir opções da loja`}
      trigger={trigger}
      items={items}
    />
  );
  if (!collapsed) return menu;
  return (
    <Tooltip content={company.name} side="right">
      <span>{menu}</span>
    </Tooltip>
  );
}
