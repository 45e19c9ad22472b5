let lastKeyAt = Number.NEGATIVE_INFINITY;
globalThis.addEventListener?.(
  'keydown',
  () => {
    lastKeyAt = performance.now();
  },
  { capture: true },
);

/**
 * Returns how many milliseconds background work should still wait, so that it doesn't slow down typing. 0: no key was
 * pressed in the last `pauseMs` milliseconds.
 */
export const msUntilTypingPause = (pauseMs = 1_000) =>
  Math.max(0, lastKeyAt + pauseMs - performance.now());
