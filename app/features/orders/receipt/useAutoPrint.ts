import { useEffect, useEffectEvent, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { useClearSearchParams } from '#core/navigation/useClearSearchParams.ts';

/** Delay before printing, so that the page can finish rendering, and the user can still leave the page. */
const delayMs = 400;

interface Printing {
  openDialog: () => void;
  /** Prints without a dialog if the device supports it. Otherwise opens the dialog. */
  printAtOnce: () => void;
}

/**
 * Prints automatically if the URL has `imprimir=1` or `auto=1`. Removes the parameter, so that reloading doesn't print
 * again.
 */
export function useAutoPrint(printing: Printing) {
  const [params] = useSearchParams();
  const clearParams = useClearSearchParams();
  const isDone = useRef(false);
  const wanted =
    (params.get('imprimir') === '1' && 'openDialog') ||
    (params.get('auto') === '1' && 'printAtOnce');

  const print = useEffectEvent((way: keyof Printing) => {
    isDone.current = true;
    clearParams('imprimir', 'auto');
    printing[way]();
  });

  useEffect(() => {
    if (!wanted || isDone.current) return;
    const timer = setTimeout(() => print(wanted), delayMs);
    return () => clearTimeout(timer);
  }, [wanted]);
}
