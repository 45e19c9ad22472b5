import { useCallback, useMemo, useSyncExternalStore } from 'react';

export function useMediaQuery(query: string): boolean {
  // Cached, since many components use this hook and render at every keystroke.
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

/** Tells whether the viewport is at least 768 px wide. From there on, sheets are shown as dialogs. */
export const useIsTabletUp = () => useMediaQuery('(min-width: 48rem)');
/** Tells whether the viewport is at least 1024 px wide. From there on, a sidebar replaces the tabs at the bottom. */
export const useIsDesktop = () => useMediaQuery('(min-width: 64rem)');

const lessMotion = '(prefers-reduced-motion: reduce)';
export const usePrefersReducedMotion = () => useMediaQuery(lessMotion);
/** Returns the behaviour for automatic scrolling: smooth, or instant for users who prefer reduced motion. */
export const scrollBehavior = () => (matchMedia(lessMotion).matches ? 'instant' : 'smooth');
