import { cloneElement, useId, useState } from 'react';
import { late, tellMissingCode } from '../lib/late.tsx';
import type { ActionMenuProps } from './ActionMenuPanel.tsx';

const ActionMenuPanel = late(async () => (await import('./ActionMenuPanel.tsx')).ActionMenuPanel);

/** The actions of a row or a page, next to what opened them. */
export function ActionMenu(props: ActionMenuProps) {
  const { trigger, label } = props;
  // The focus goes back to the trigger by its id, also where the menu has taken its place meanwhile.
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
    // The trigger stays in view until the menu can take its place.
    onClick: () => ActionMenuPanel.load().then(open, tellMissingCode),
  });
}

/** Fetches the code of menus before the first one is opened. */
export const loadMenus = ActionMenuPanel.load;
