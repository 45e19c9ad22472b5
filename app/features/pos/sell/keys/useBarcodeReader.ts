import { ignoreScannedEnter, scannedCode } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';

/** Hears a barcode reader wherever the focus is, save in a text field, which takes the code itself. */
export function useBarcodeReader(onCode: (code: string) => void) {
  const read = useEffectEvent(onCode);

  useEffect(() => {
    function listen(event: KeyboardEvent) {
      const { target } = event;
      if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) return;
      // No Enter of a code, some readers send two, may press the button that has the focus.
      ignoreScannedEnter(event);
      const code = scannedCode();
      if (code !== undefined) read(code);
    }
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
