import { isTextEntry } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';

/** Barcode readers type faster than any finger. */
const readerPauseMs = 60;
const shortestCode = 4;

/**
 * A barcode reader types wherever the focus is: into an amount, or digits that pick a method. Its Enter
 * does nothing while this is on, and `onCode` gets the state as it was before the reader's first key.
 */
export function useReaderGuard<State>(state: State, onCode: (before: State) => void) {
  const burst = useRef({ keys: 0, lastAt: Number.NEGATIVE_INFINITY, before: state });

  const watch = useEffectEvent((event: KeyboardEvent) => {
    const { keys, lastAt, before } = burst.current;
    const isFast = event.timeStamp - lastAt < readerPauseMs;
    if (event.key === 'Enter') {
      if (!isFast || keys < shortestCode || event.ctrlKey || event.metaKey) return;
      event.preventDefault();
      event.stopPropagation();
      onCode(before);
    } else if (event.key?.length === 1) {
      burst.current = {
        keys: isFast ? keys + 1 : 1,
        lastAt: event.timeStamp,
        before: isFast ? before : state,
      };
      if (isFast && !isTextEntry(document.activeElement)) event.preventDefault();
    }
  });

  useEffect(() => {
    const listen = (event: KeyboardEvent) => watch(event);
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
