let lastKeyAt = Number.NEGATIVE_INFINITY;
globalThis.addEventListener?.(
  'keydown',
  () => {
    lastKeyAt = performance.now();
  },
  { capture: true },
);

/**
 * For how long a task that can wait leaves the browser to whoever is typing: 0 when nobody is. Whoever types a word
 * presses its next key within a second, and mostly much sooner.
 */
export const msUntilTypingPause = (pauseMs = 1_000) =>
  Math.max(0, lastKeyAt + pauseMs - performance.now());
