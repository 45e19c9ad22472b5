import { useCallback, useMemo, useSyncExternalStore } from 'react';

export function useMediaQuery(query: string): boolean {
  // Many components ask, and they are drawn at every keystroke.
  const media = useMemo(() => matchMedia(query), [query]);
  const subscribe = useCallback(
    (notify: () => void) => {
      media.addEventListener('change', notify);
      return () => media.removeEventListener('change', notify);
    },
    [media],
  );
  return useSyncExternalStore(subscribe, () => media.matches);
}

/** From here on sheets are dialogs. */
export const useIsTabletUp = () => useMediaQuery('(min-width: 48rem)');
/** From here on the sidebar takes the place of the bottom tabs. */
export const useIsDesktop = () => useMediaQuery('(min-width: 64rem)');

const lessMotion = '(prefers-reduced-motion: reduce)';
export const usePrefersReducedMotion = () => useMediaQuery(lessMotion);
/** For what scrolls by itself: smoothly, so that the eye can follow. */
export const scrollBehavior = () => (matchMedia(lessMotion).matches ? 'instant' : 'smooth');
