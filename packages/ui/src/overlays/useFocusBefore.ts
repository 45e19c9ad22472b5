import { useEffect, useState } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { heirOf } from '../focus/heirOf.ts';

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

  return () => {
    if (!isFree()) return false;
    if (!before || before === document.body) return true;
    return before.isConnected ? before : (heirOf(before) ?? true);
  };
}

function isFree() {
  const { activeElement, body } = document;
  return activeElement === body || Boolean(activeElement?.closest('[data-closed]'));
}
