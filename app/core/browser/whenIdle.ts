import { msUntilTypingPause } from './typing.ts';

/** Runs a task once the user isn't typing and the browser is idle. Returns a function that cancels the task. */
export function whenIdle(task: () => void): () => void {
  let stop = whenFree(look);
  function look() {
    const restMs = msUntilTypingPause();
    if (restMs === 0) return task();
    const timer = setTimeout(() => {
      stop = whenFree(look);
    }, restMs);
    stop = () => clearTimeout(timer);
  }
  return () => stop();
}

function whenFree(task: () => void): () => void {
  if ('requestIdleCallback' in window) {
    const request = requestIdleCallback(task);
    return () => cancelIdleCallback(request);
  }
  // Safari has no `requestIdleCallback`.
  const timer = setTimeout(task, 2_000);
  return () => clearTimeout(timer);
}
