import { type MouseEvent, useState } from 'react';

export const doubleTapMs = 500;

/**
 * `onClickCapture` of what comes up under the finger, or the Enter, that has just pressed something else: what is
 * pressed twice isn't meant.
 */
export function useNoDoubleTap() {
  const [shownAt] = useState(() => performance.now());
  return (event: MouseEvent) => {
    if (event.timeStamp - shownAt > doubleTapMs) return;
    event.preventDefault();
    event.stopPropagation();
  };
}
