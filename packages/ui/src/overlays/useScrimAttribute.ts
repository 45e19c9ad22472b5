import { useLayoutEffect } from 'react';

let scrims = 0;

function count(change: number) {
  scrims += change;
  document.documentElement.toggleAttribute('data-scrim', scrims > 0);
}

/**
 * Sets `data-scrim` on the root element while an overlay darkens the page. The style sheet could find that out with
 * `:has()`, but browsers would then recompute the styles of the whole page at every DOM change.
 */
export function useScrimAttribute(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return;
    count(1);
    return () => count(-1);
  }, [isOpen]);
}
