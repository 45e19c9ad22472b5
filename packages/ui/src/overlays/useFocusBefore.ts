import { useEffect, useState } from 'react';
import { isTextEntry } from '../device/textEntry.ts';
import { heirOf } from '../focus/heirOf.ts';

interface Before {
  element: HTMLElement | null;
  /** The same for the sheet that it was in. */
  earlier: Before | undefined;
}

let latest: Before | undefined;

function noteBefore(): Before {
  const element = document.activeElement as HTMLElement | null;
  const isInSheet = element?.closest('[role=dialog], [role=alertdialog]');
  latest = { element, earlier: isInSheet ? latest : undefined };
  return latest;
}

/**
 * For a sheet's `finalFocus`: what had the focus before the sheet, and its field with `autoFocus`, appeared. What
 * has taken the focus meanwhile keeps it.
 */
export function useFocusBefore(open: boolean) {
  // A sheet is first drawn closed.
  const [{ element: before, earlier }] = useState(noteBefore);

  // Who types on needn't wait until it has left. The key that closes it still belongs to it.
  useEffect(() => {
    if (open || !isTextEntry(before)) return;
    const timer = setTimeout(() => isFree() && before?.focus({ preventScroll: true }));
    return () => clearTimeout(timer);
  }, [open, before]);

  return () => {
    if (!isFree()) return false;
    if (!before || before === document.body) return true;
    return goOnFrom({ element: before, earlier }) ?? true;
  };
}

/** A sheet that led on to another has gone by then. What had opened it may still be there. */
function goOnFrom({ element, earlier }: Before): HTMLElement | undefined {
  if (element?.isConnected) return element;
  return (element && heirOf(element)) ?? (earlier && goOnFrom(earlier));
}

function isFree() {
  const { activeElement, body } = document;
  return activeElement === body || Boolean(activeElement?.closest('[data-closed]'));
}
