import { useEffect, useState } from 'react';
import { isTextEntry } from '../device/textEntry.ts';

/**
 * For a sheet's `finalFocus`: what had the focus before the sheet, and its field with `autoFocus`, appeared. What
 * has taken the focus meanwhile keeps it.
 */
export function useFocusBefore(open: boolean) {
  // A sheet is first drawn closed.
  const [before] = useState(() => document.activeElement as HTMLElement | null);

  // Who types on needn't wait until it has left. The key that closes it still belongs to it.
  useEffect(() => {
    if (open || !isTextEntry(before)) return;
    const timer = setTimeout(() => isFree() && before?.focus({ preventScroll: true }));
    return () => clearTimeout(timer);
  }, [open, before]);

  return () => isFree() && (before?.isConnected && before !== document.body ? before : true);
}

function isFree() {
  const { activeElement, body } = document;
  return activeElement === body || Boolean(activeElement?.closest('[data-closed]'));
}
