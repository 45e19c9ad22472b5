import { Menu } from '@base-ui/react/menu';
import { type HTMLAttributes, type ReactElement, type ReactNode, useRef } from 'react';
import Check from '~icons/ph/check-bold';
import { cx } from '../lib/cx.ts';

export interface ActionMenuEntry {
  label: ReactNode;
  icon?: ReactNode;
  onSelect: () => void;
  disabled?: boolean | undefined;
  hidden?: boolean | undefined;
  /** State of an entry that is one of several choices. Undefined: the entry is an action. */
  checked?: boolean | undefined;
  tone?: 'danger' | undefined;
  /** Text at the right, such as the name of a key. */
  shortcut?: string | undefined;
}

export type ActionMenuItem = ActionMenuEntry | 'separator';

export interface ActionMenuProps {
  /** Element that opens the menu, usually an `IconButton`. */
  trigger: ReactElement<HTMLAttributes<HTMLElement>>;
  /** Accessible name of the trigger. */
  label: string;
  items: readonly ActionMenuItem[];
  align?: 'start' | 'end' | undefined;
}

interface ActionMenuPanelProps extends ActionMenuProps {
  id: string;
  /** Opens the menu at once, because the user pressed the trigger before the code had loaded. */
  defaultOpen: boolean;
}

export function ActionMenuPanel({
  trigger,
  label,
  items,
  align = 'end',
  id,
  defaultOpen,
}: ActionMenuPanelProps) {
  const shown = items.filter((item) => item === 'separator' || !item.hidden);
  // On slow devices, the menu stays on screen for a moment after a choice. A second press must not repeat the action.
  const isOpen = useRef(defaultOpen);
  return (
    <Menu.Root
      modal={false}
      defaultOpen={defaultOpen}
      onOpenChange={(next) => {
        isOpen.current = next;
      }}
    >
      <Menu.Trigger render={trigger} id={id} aria-label={label} />
      <Menu.Portal>
        <Menu.Positioner align={align} sideOffset={6} collisionPadding={8} className="z-menu">
          <Menu.Popup className="pop-in min-w-52 rounded-2xl border border-line bg-elevated p-1.25 text-label text-ink shadow-float outline-none">
            {shown.map((item, position) =>
              item === 'separator' ? (
                // biome-ignore lint/suspicious/noArrayIndexKey: separators have nothing but their place
                <Menu.Separator key={position} className="my-1.25 h-px bg-line" />
              ) : (
                <MenuEntry
                  // biome-ignore lint/suspicious/noArrayIndexKey: the entries of a menu do not move
                  key={position}
                  {...item}
                  onSelect={() => isOpen.current && item.onSelect()}
                />
              ),
            )}
          </Menu.Popup>
        </Menu.Positioner>
      </Menu.Portal>
    </Menu.Root>
  );
}

function MenuEntry({
  label,
  icon,
  onSelect,
  disabled = false,
  checked,
  tone,
  shortcut,
}: ActionMenuEntry) {
  const isDanger = tone === 'danger';
  return (
    <Menu.Item
      {...(checked !== undefined && { role: 'menuitemradio', 'aria-checked': checked })}
      disabled={disabled}
      onClick={onSelect}
      className={cx(
        'flex min-h-10 cursor-default items-center gap-2.5 rounded-md px-2.5 outline-none select-none pointer-coarse:min-h-11 data-disabled:opacity-45',
        isDanger ? 'text-danger data-highlighted:bg-danger-soft' : 'data-highlighted:bg-surface-2',
      )}
    >
      {icon && (
        <span className={cx('shrink-0 [&>svg]:size-4.5', !isDanger && 'text-ink-3')}>{icon}</span>
      )}
      <span className="min-w-0 grow">{label}</span>
      {checked && <Check aria-hidden="true" className="size-4 shrink-0 text-primary-strong" />}
      {shortcut && <span className="font-mono text-micro text-ink-3">{shortcut}</span>}
    </Menu.Item>
  );
}
