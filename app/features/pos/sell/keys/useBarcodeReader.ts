import { ignoreScannedEnter, scannedCode } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

/**
 * Hears a barcode reader wherever the focus is, save in a field for text, which takes the code itself. One for a weight
 * or another decimal number gives it back.
 */
export function useBarcodeReader(onCode: (code: string) => void) {
  const read = useEffectEvent(onCode);

  useEffect(() => {
    function listen(event: KeyboardEvent) {
      const { target } = event;
      const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;
      if (isField && target.inputMode !== 'decimal') return;
      // No Enter of a code, some readers send two, may press the button that has the focus.
      ignoreScannedEnter(event);
      const code = scannedCode();
      // Not before the field has its number again: it may be how many of the article.
      if (code !== undefined) setTimeout(() => read(code));
    }
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
