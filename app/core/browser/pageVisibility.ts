export const isPageHidden = () => document.visibilityState === 'hidden';

/**
 * Runs a task after a delay, or at once when the page is hidden, because phones may close hidden pages. Returns a
 * function that cancels the task.
 */
export function runAfterDelayOrOnHide(task: () => void, delayMs: number): () => void {
  function cancel() {
    clearTimeout(timer);
    document.removeEventListener('visibilitychange', run);
  }
  function run() {
    cancel();
    task();
  }
  const timer = setTimeout(run, isPageHidden() ? 0 : delayMs);
  document.addEventListener('visibilitychange', run);
  return cancel;
}
