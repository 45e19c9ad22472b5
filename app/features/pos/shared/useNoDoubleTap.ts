import { type MouseEvent, useState } from 'react';

export const doubleTapMs = 500;

/**
 * Returns a handler for `onClickCapture` that blocks clicks in the first 500 ms. Without it, a double click on one
 * button could also press the button that appears in its place.
 */
export function useNoDoubleTap() {
  const [shownAt] = useState(() => performance.now());
  return (event: MouseEvent) => {
    if (event.timeStamp - shownAt > doubleTapMs) return;
    event.preventDefault();
    event.stopPropagation();
  };
}
