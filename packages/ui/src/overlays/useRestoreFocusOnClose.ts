import { useEffect, useState } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { isFree } from '../focus/focusPosition.ts';
import { currentFocusPosition, prepareFocusReturn } from '../focus/restoreLostFocus.ts';

/**
 * For a sheet's `finalFocus`: what had the focus before the sheet, and its field with `autoFocus`, appeared. What
 * has taken the focus meanwhile keeps it.
 */
export function useRestoreFocusOnClose(open: boolean) {
  // A sheet is first drawn closed.
  const [before] = useState(currentFocusPosition);

  // Who types on needn't wait until it has left. The key that closes it still belongs to it.
  useEffect(() => {
    const control = before?.control;
    if (open || !control || !isTextEntry(control) || !isFree(control)) return;
    const timer = setTimeout(() => isNowhere() && control.focus({ preventScroll: true }));
    return () => clearTimeout(timer);
  }, [open, before]);

  return () => {
    // The next sheet may come in the same step, and its field takes the focus only now.
    queueMicrotask(() => {
      if (before && isNowhere()) prepareFocusReturn(before)?.focus({ preventScroll: true });
    });
    return false;
  };
}

function isNowhere() {
  const { activeElement, body } = document;
  return activeElement === body || Boolean(activeElement?.closest('[data-closed]'));
}
