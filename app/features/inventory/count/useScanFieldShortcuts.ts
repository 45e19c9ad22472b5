import { hasModifier, isTextEntry } from '@torvi/ui';
import { type RefObject, useEffect } from 'react';
import { isDialogOpen } from '#core/browser/sheets.ts';

/** Moves the focus to the scan field when F2 or "/" is pressed. On other pages, "/" opens the command palette. */
export function useScanFieldShortcuts(scanField: RefObject<HTMLInputElement | null>) {
  useEffect(() => {
    function listen(event: KeyboardEvent) {
      const isSlash =
        event.key === '/' && !hasModifier(event) && !isTextEntry(document.activeElement);
      if (event.defaultPrevented || (event.key !== 'F2' && !isSlash) || isDialogOpen()) return;
      event.preventDefault();
      scanField.current?.focus();
      scanField.current?.select();
    }
    addEventListener('keydown', listen, { capture: true });
    return () => removeEventListener('keydown', listen, { capture: true });
  }, [scanField]);
}
