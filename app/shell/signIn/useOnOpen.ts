import { useEffect, useRef } from 'react';

/** Runs a function once when the page opens, even if React's strict mode mounts the component twice. */
export function useOnOpen(run: () => void) {
  const hasRun = useRef(false);
  useEffect(() => {
    if (hasRun.current) return;
    hasRun.current = true;
    run();
  });
}
