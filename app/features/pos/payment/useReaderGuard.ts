import { isReaderEnter, isReaderKey, isTextEntry } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';

/**
 * A barcode reader types wherever the focus is: into an amount, or digits that pick a method. Its Enter
 * does nothing while this is on, and `onCode` gets the state as it was before the reader's first key.
 */
export function useReaderGuard<State>(state: State, onCode: (before: State) => void) {
  const before = useRef(state);

  const watch = useEffectEvent((event: KeyboardEvent) => {
    if (isReaderEnter()) {
      event.preventDefault();
      event.stopPropagation();
      onCode(before.current);
    } else if (!isReaderKey()) {
      before.current = state;
    } else if (event.key?.length === 1 && !isTextEntry(document.activeElement)) {
      event.preventDefault();
    }
  });

  useEffect(() => {
    const listen = (event: KeyboardEvent) => watch(event);
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
