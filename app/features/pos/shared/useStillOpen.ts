import { useEffect, useRef } from 'react';

/**
 * For answers that may come after a sheet has been closed: whether the one that asked is still open. A fresh
 * sheet never opens again.
 */
export function useStillOpen(open: boolean): () => boolean {
  const isOpen = useRef(open);
  useEffect(() => {
    isOpen.current = open;
  }, [open]);
  return () => isOpen.current;
}
