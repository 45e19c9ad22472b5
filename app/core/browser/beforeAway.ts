export const isAway = () => document.visibilityState === 'hidden';

/** Runs a task after a while, or at once when the page is put away: phones may close it there. */
export function beforeAway(task: () => void, delayMs: number) {
  function run() {
    clearTimeout(timer);
    document.removeEventListener('visibilitychange', run);
    task();
  }
  const timer = setTimeout(run, isAway() ? 0 : delayMs);
  document.addEventListener('visibilitychange', run);
}
