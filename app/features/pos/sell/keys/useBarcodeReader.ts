import { useEffect, useEffectEvent } from 'react';

/** Readers type faster than any hand. */
const longestPauseMs = 60;
const shortestCode = 4;

/** Hears a barcode reader, which types like a keyboard and ends with Enter, wherever the focus is. */
export function useBarcodeReader(onCode: (code: string) => void) {
  const read = useEffectEvent(onCode);

  useEffect(() => {
    let typed = '';
    let lastKeyAt = 0;

    function listen(event: KeyboardEvent) {
      const { key, target, timeStamp } = event;
      if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) return;
      if (timeStamp - lastKeyAt > longestPauseMs) typed = '';
      lastKeyAt = timeStamp;

      if (key === 'Enter' && typed.length >= shortestCode) {
        // It must not press the button that has the focus too, such as the last product's.
        event.preventDefault();
        read(typed);
        typed = '';
      } else if (key?.length === 1) {
        typed += key;
      }
    }
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
