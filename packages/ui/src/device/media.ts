import { useSyncExternalStore } from 'react';

export function useMediaQuery(query: string): boolean {
  return useSyncExternalStore(
    (notify) => {
      const media = matchMedia(query);
      media.addEventListener('change', notify);
      return () => media.removeEventListener('change', notify);
    },
    () => matchMedia(query).matches,
  );
}

/** From here on sheets are dialogs. */
export const useIsTabletUp = () => useMediaQuery('(min-width: 48rem)');
/** From here on the sidebar takes the place of the bottom tabs. */
export const useIsDesktop = () => useMediaQuery('(min-width: 64rem)');
export const usePrefersReducedMotion = () => useMediaQuery('(prefers-reduced-motion: reduce)');
