import { useEffect, useRef } from 'react';

/**
 * Opens the print dialog once per visit, even if the data reloads. The delay lets the page finish rendering, and lets
 * the user leave the page before the dialog opens.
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
