import { useEffect, useState } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { canTakeFocus } from '../focus/focusPosition.ts';
import { currentFocusPosition, prepareFocusReturn } from '../focus/restoreLostFocus.ts';

/**
 * Returns a function for a sheet's `finalFocus`. It gives the focus back to the control that had it before the sheet
 * opened, unless another element has taken it.
 */
export function useFinalFocus(open: boolean) {
  // Recorded at the first render, when the sheet is still closed and none of its fields has the focus.
  const [before] = useState(currentFocusPosition);

  // A text field gets the focus back before the closing animation ends, so that the user can type on. The timeout makes
  // sure that the key that closes the sheet isn't typed into the field.
  useEffect(() => {
    const control = before?.control;
    if (open || !control || !isTextEntry(control) || !canTakeFocus(control)) return;
    const timer = setTimeout(() => isNowhere() && control.focus({ preventScroll: true }));
    return () => clearTimeout(timer);
  }, [open, before]);

  return () => {
    // Waits, because another sheet may open at the same time, and its field gets the focus only after this function.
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
