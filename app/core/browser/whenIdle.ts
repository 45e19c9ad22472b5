import { msUntilTypingPause } from './typing.ts';

/** Runs a task once nobody types and the browser has nothing better to do. Returns how to call it off. */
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
  // Safari does not tell.
  const timer = setTimeout(task, 2_000);
  return () => clearTimeout(timer);
}
