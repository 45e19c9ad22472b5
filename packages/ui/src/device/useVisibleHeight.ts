import { useSyncExternalStore } from 'react';

/** The height of the page that the on-screen keyboard leaves free, in pixels. */
export function useVisibleHeight(): number {
  return useSyncExternalStore(subscribe, () => window.visualViewport?.height ?? innerHeight);
}

function subscribe(notify: () => void) {
  const viewport = window.visualViewport ?? window;
  viewport.addEventListener('resize', notify);
  return () => viewport.removeEventListener('resize', notify);
}
