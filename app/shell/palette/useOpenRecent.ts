import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { type PaletteRecent, usePaletteRecents } from './paletteRecents.ts';

/** Returns a function that opens a destination, and puts it first among the user's recent ones. */
export function useOpenRecent() {
  const push = usePaletteRecents((recents) => recents.push);
  const navigate = useNavigate();
  return useCallback(
    (recent: PaletteRecent) => {
      push(recent);
      void navigate(recent.to);
    },
    [push, navigate],
  );
}
