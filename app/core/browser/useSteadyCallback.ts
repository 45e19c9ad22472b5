import { useLayoutEffect, useRef, useState } from 'react';

/**
 * Returns functions that stay the same across renders, and call the latest callbacks. Memoized components then don't
 * render again just because a callback is new.
 */
export function useSteadyCallbacks<All extends Record<keyof All, (...args: never[]) => unknown>>(
  callbacks: All,
): All {
  const latest = useRef(callbacks);
  useLayoutEffect(() => {
    latest.current = callbacks;
  });
  const [steady] = useState(() => {
    const all = { ...callbacks };
    for (const name in all) {
      all[name] = ((...args) => void latest.current[name](...args)) as All[typeof name];
    }
    return all;
  });
  return steady;
}

/** Does the same as `useSteadyCallbacks` for a single function. */
export const useSteadyCallback = <Args extends unknown[]>(callback: (...args: Args) => void) =>
  useSteadyCallbacks({ callback }).callback;
