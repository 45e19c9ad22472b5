import { useEffect, useRef } from 'react';

/** Runs once per visit of a page, even where React mounts twice to bring faults to light. */
export function useOnOpen(run: () => void) {
  const hasRun = useRef(false);
  useEffect(() => {
    if (hasRun.current) return;
    hasRun.current = true;
    run();
  });
}
