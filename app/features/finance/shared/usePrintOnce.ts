import { useEffect, useRef } from 'react';

/**
 * Opens the print dialog of a page by itself, once per visit: its data may be read again. The page gets a moment
 * to settle, and the user one to leave.
 */
export function usePrintOnce(isReady: boolean, delayMs: number) {
  const wasPrinted = useRef(false);
  useEffect(() => {
    if (!isReady || wasPrinted.current) return;
    const timer = setTimeout(() => {
      wasPrinted.current = true;
      print();
    }, delayMs);
    return () => clearTimeout(timer);
  }, [isReady, delayMs]);
}
