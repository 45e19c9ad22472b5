import { type KeyboardEvent, useEffect, useRef } from 'react';

/** Barcode readers type faster than any finger. */
const readerPauseMs = 50;

/**
 * A barcode reader ends its code with Enter, which must not confirm anything. Give the result to a button
 * or a form as `onKeyDown`. Where people type too, only an Enter behind `minKeys` fast keys is a reader's.
 */
export function useScannedEnterGuard(minKeys = 1) {
  const burst = useRef({ keys: 0, lastAt: Number.NEGATIVE_INFINITY });
  useEffect(() => {
    const note = ({ key, timeStamp }: globalThis.KeyboardEvent) => {
      if (key === 'Enter') return;
      const { keys, lastAt } = burst.current;
      const isFast = timeStamp - lastAt < readerPauseMs;
      burst.current = { keys: isFast ? keys + 1 : 1, lastAt: timeStamp };
    };
    addEventListener('keydown', note, { capture: true });
    return () => removeEventListener('keydown', note, { capture: true });
  }, []);

  return (event: KeyboardEvent) => {
    const { keys, lastAt } = burst.current;
    const isScanned = keys >= minKeys && event.timeStamp - lastAt < readerPauseMs;
    if (event.key === 'Enter' && isScanned) event.preventDefault();
  };
}
