import { cloneElement, useId, useState } from 'react';
import { late, tellMissingCode } from '../lib/late.tsx';
import type { ActionMenuProps } from './ActionMenuPanel.tsx';

const ActionMenuPanel = late(async () => (await import('./ActionMenuPanel.tsx')).ActionMenuPanel);

export function ActionMenu(props: ActionMenuProps) {
  const { trigger, label } = props;
  // Id of the trigger. When the menu has loaded, a new trigger replaces the first one. Both have the same id, so that
  // the focus can return to the new trigger.
  const id = useId();
  const [wasLoaded] = useState(ActionMenuPanel.isLoaded);
  const [wasOpened, setOpened] = useState(false);
  if (wasLoaded || wasOpened) return <ActionMenuPanel {...props} id={id} defaultOpen={wasOpened} />;

  const load = () => void ActionMenuPanel.load().catch(() => {});
  const open = () => setOpened(true);
  return cloneElement(trigger, {
    id,
    'aria-label': label,
    'aria-haspopup': 'menu',
    'aria-expanded': false,
    onPointerEnter: load,
    onFocus: load,
    // The simple trigger stays on screen until the code of the menu has loaded.
    onClick: () => ActionMenuPanel.load().then(open, tellMissingCode),
  });
}

/** Loads the code of menus in advance, so that the first menu opens without delay. */
export const loadMenus = ActionMenuPanel.load;
