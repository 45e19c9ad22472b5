import { isReaderEnter, isReaderKey, isTextEntry, scannedCode } from '@torvi/ui';
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';

interface CountReaderOptions {
  scanField: RefObject<HTMLInputElement | null>;
  /** Called before a key that may begin a code. Returns what puts back what the code is about to write over. */
  remember: (focused: Element | null) => () => void;
  onCode: (code: string) => void;
}

/**
 * Hears the reader wherever the focus is: a code that lands in a quantity or behind a search leaves no trace
 * there. F2 and "/" lead back to the scan field.
 */
export function useCountReader({ scanField, remember, onCode }: CountReaderOptions) {
  const putBack = useRef(() => {});

  const hear = useEffectEvent((event: KeyboardEvent) => {
    if (isReaderEnter()) {
      // Nor may it press a button, or send the field.
      event.preventDefault();
      event.stopPropagation();
      const code = scannedCode()?.trim();
      if (!code) return;
      if (isDialogOpen()) return playScanBeep(false);
      putBack.current();
      return onCode(code);
    }
    if (isReaderKey()) return;
    putBack.current = remember(document.activeElement);

    const hasModifier = event.ctrlKey || event.altKey || event.metaKey;
    const isSlash = event.key === '/' && !hasModifier && !isTextEntry(document.activeElement);
    if ((event.key !== 'F2' && !isSlash) || isDialogOpen()) return;
    event.preventDefault();
    scanField.current?.focus();
    scanField.current?.select();
  });

  useEffect(() => {
    const listen = (event: KeyboardEvent) => hear(event);
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, []);
}
