/** Runs a task once the browser has nothing better to do. Returns how to call it off. */
export function whenIdle(task: () => void): () => void {
  if ('requestIdleCallback' in window) {
    const request = requestIdleCallback(task);
    return () => cancelIdleCallback(request);
  }
  // Safari does not tell.
  const timer = setTimeout(task, 2_000);
  return () => clearTimeout(timer);
}
