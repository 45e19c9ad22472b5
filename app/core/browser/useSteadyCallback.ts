import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * The same function for as long as the component is there, which does what the latest one would do. So a
 * component that remembers its props isn't drawn again for a new function alone.
 */
export function useSteadyCallback<Args extends unknown[]>(callback: (...args: Args) => unknown) {
  const latest = useRef(callback);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  return useCallback((...args: Args) => void latest.current(...args), []);
}
