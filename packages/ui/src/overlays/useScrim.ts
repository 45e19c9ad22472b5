import { useLayoutEffect } from 'react';

let scrims = 0;

function count(change: number) {
  scrims += change;
  document.documentElement.toggleAttribute('data-scrim', scrims > 0);
}

/**
 * Tells the page that a scrim lies over it. If the style sheet looked for it with `:has()`, the browser would
 * style the whole page anew with each element that comes or goes.
 */
export function useScrim(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return;
    count(1);
    return () => count(-1);
  }, [isOpen]);
}
