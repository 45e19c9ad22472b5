import { useSyncExternalStore } from 'react';

/** Returns the height in pixels that the on-screen keyboard leaves visible. */
export function useVisibleHeight(): number {
  return useSyncExternalStore(subscribe, () => window.visualViewport?.height ?? innerHeight);
}

function subscribe(notify: () => void) {
  const viewport = window.visualViewport ?? window;
  viewport.addEventListener('resize', notify);
  return () => viewport.removeEventListener('resize', notify);
}
