import type { QueryClient } from '@tanstack/react-query';
import { isScreenOnTheWay } from '@torvi/ui';
import { whenIdle } from '../browser/whenIdle.ts';

const lookAgainMs = 300;

/**
 * Runs a task once the screen has loaded its data and the browser is idle. For preparations that must not slow down the
 * current screen. Returns a function that cancels the task.
 */
export function whenSettled(cache: QueryClient, task: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stopWaiting = whenIdle(look);

  function look() {
    if (cache.isFetching() === 0 && !isScreenOnTheWay()) return task();
    timer = setTimeout(() => {
      stopWaiting = whenIdle(look);
    }, lookAgainMs);
  }
  return () => {
    clearTimeout(timer);
    stopWaiting();
  };
}
