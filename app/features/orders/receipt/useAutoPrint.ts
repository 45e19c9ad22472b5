import { useEffect, useEffectEvent, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { useClearSearchParams } from '#core/navigation/useClearSearchParams.ts';

/** The page gets a moment to settle, and the user one to leave. */
const delayMs = 400;

interface Printing {
  openDialog: () => void;
  /** Without a dialog, where that is possible. */
  printAtOnce: () => void;
}

/** Prints by itself when the address asks for it: once, also when the page is loaded again. */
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
