import { useLayoutEffect, useRef } from 'react';

/**
 * Stands above the results. Those of another search are read from their start, however far the ones
 * before had been scrolled.
 */
export function ResultsStart({ filter }: { filter: object }) {
  const start = useRef<HTMLDivElement>(null);
  const shown = useRef(filter);

  useLayoutEffect(() => {
    if (shown.current !== filter) start.current?.scrollIntoView();
    shown.current = filter;
  }, [filter]);

  // Its margin is more than there is above it, header included.
  return <div ref={start} className="scroll-mt-96" />;
}
