import { type MouseEvent, useState } from 'react';

export const doubleTapMs = 500;

/**
 * Returns a handler for `onClickCapture` that blocks clicks for 500 ms after the component appears. Without it, a
 * double click on one button could also press the button that takes its place.
 */
export function useIgnoreEarlyClicks() {
  const [shownAt] = useState(() => performance.now());
  return (event: MouseEvent) => {
    if (event.timeStamp - shownAt > doubleTapMs) return;
    event.preventDefault();
    event.stopPropagation();
  };
}
