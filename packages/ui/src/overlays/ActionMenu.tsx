import {
  cloneElement,
  type HTMLAttributes,
  type ReactElement,
  type ReactNode,
  useState,
} from 'react';
import { late, tellMissingCode } from '../lib/late.tsx';

const ActionMenuPanel = late(async () => (await import('./ActionMenuPanel.tsx')).ActionMenuPanel);

export interface ActionMenuEntry {
  label: ReactNode;
  icon?: ReactNode;
  onSelect: () => void;
  disabled?: boolean | undefined;
  hidden?: boolean | undefined;
  /** For the entries of a choice: whether this one is chosen. */
  checked?: boolean | undefined;
  tone?: 'danger' | undefined;
  /** Shown at the right, for example a key's name. */
  shortcut?: string | undefined;
}

export type ActionMenuItem = ActionMenuEntry | 'separator';

export interface ActionMenuProps {
  /** The element that opens the menu, usually an `IconButton`. */
  trigger: ReactElement<HTMLAttributes<HTMLElement>>;
  /** The trigger's accessible name. */
  label: string;
  items: readonly ActionMenuItem[];
  align?: 'start' | 'end' | undefined;
}

/** The actions of a row or a page, next to what opened them. */
export function ActionMenu(props: ActionMenuProps) {
  const { trigger, label } = props;
  const [wasLoaded] = useState(ActionMenuPanel.isLoaded);
  const [wasOpened, setOpened] = useState(false);
  if (wasLoaded || wasOpened) return <ActionMenuPanel {...props} defaultOpen={wasOpened} />;

  const load = () => void ActionMenuPanel.load().catch(() => {});
  const open = () => setOpened(true);
  return cloneElement(trigger, {
    'aria-label': label,
    'aria-haspopup': 'menu',
    'aria-expanded': false,
    onPointerEnter: load,
    onFocus: load,
    // The trigger stays in view until the menu can take its place.
    onClick: () => ActionMenuPanel.load().then(open, tellMissingCode),
  });
}

/** Fetches the code of menus before the first one is opened. */
export const loadMenus = ActionMenuPanel.load;
