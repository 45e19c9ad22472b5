import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import { type PaletteRecent, usePaletteRecents } from './paletteRecents.ts';

/** Returns a function that opens a destination, and puts it first among the store's recent ones. */
export function useOpenRecent() {
  const companyId = useMe().company.id;
  const push = usePaletteRecents((recents) => recents.push);
  const navigate = useNavigate();
  return useCallback(
    (recent: PaletteRecent) => {
      push(companyId, recent);
      void navigate(recent.to);
    },
    [companyId, push, navigate],
  );
}
