import { useLayoutEffect, useRef, useState } from 'react';

/**
 * The same functions for as long as the component is there, which do what the latest ones would do. So a
 * component that remembers its props isn't drawn again for new functions alone.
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

/** One such function. */
export const useSteadyCallback = <Args extends unknown[]>(callback: (...args: Args) => void) =>
  useSteadyCallbacks({ callback }).callback;
