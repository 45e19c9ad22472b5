import type { QueryClient } from '@tanstack/react-query';
import { isScreenOnTheWay } from '@torvi/ui';
import { whenIdle } from '../browser/whenIdle.ts';

const lookAgainMs = 300;

/**
 * Runs a task once the screen has its records and the browser has nothing better to do: what may be needed
 * later must not slow down what is awaited now. Returns how to call it off.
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
