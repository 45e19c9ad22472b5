import { useNavigate } from 'react-router';
import { usePersistentState } from '#core/browser/usePersistentState.ts';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import { userPrefix } from '#core/platform/deviceStorage.ts';
import { pageOwnerKey } from '#core/platform/pageOwner.ts';

/** Destination that was opened from the palette, and is suggested the next time. */
export interface PaletteRecent {
  /** Unique id of the destination: "page:caixa", "product:0198…". */
  id: string;
  kind: 'page' | 'product' | 'customer' | 'order';
  label: string;
  hint: string;
  to: string;
}

const most = 6;
const none: PaletteRecent[] = [];

/**
 * Returns the user's recent destinations in the current store, newest first. `open` opens a destination, and puts it
 * first. After a sign-out, only pages and products are left, because the others name customers.
 */
export function usePaletteRecents() {
  const navigate = useNavigate();
  const key = `palette.recentes.${pageOwnerKey()}`;
  const [withoutCustomers, setWithoutCustomers] = usePersistentState(`tv.${key}`, none);
  const [recents, setRecents] = usePersistentState(userPrefix + key, withoutCustomers);

  const open = useSteadyCallback((recent: PaletteRecent) => {
    const others = recents.filter(({ id }) => id !== recent.id);
    const next = [recent, ...others].slice(0, most);
    setRecents(next);
    setWithoutCustomers(next.filter(({ kind }) => kind === 'page' || kind === 'product'));
    void navigate(recent.to);
  });
  return { recents, open };
}
