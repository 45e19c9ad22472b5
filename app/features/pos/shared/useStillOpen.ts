import { useEffect, useRef } from 'react';

/**
 * For answers that may come after a sheet has been closed: call the result when asking, and what that gives
 * when the answer is there. It tells whether the sheet has stayed open all the time.
 */
export function useStillOpen(open: boolean): () => () => boolean {
  const opening = useRef<object>(null);
  useEffect(() => {
    opening.current = open ? {} : null;
  }, [open]);

  return () => {
    const asked = opening.current;
    return () => asked !== null && opening.current === asked;
  };
}
