import { useEffect, useInsertionEffect, useRef } from 'react';
import { isTextEntry } from '../device/textEntry.ts';

/** What had the focus last, the latest first: what opened a sheet may be gone when it closes. */
let trail: WeakRef<Element>[] = [];

const note = () => {
  const { activeElement } = document;
  if (activeElement) trail = [new WeakRef(activeElement), ...trail].slice(0, 50);
};
note();
document.addEventListener('focusin', note);

/** Within a sheet: gives the focus back to where it was, unless it has gone on to something else. */
export function GiveFocusBack({ isOpen }: { isOpen: boolean }) {
  const before = useRef<Element | null>(null);

  // An ordinary effect would come after the sheet's field with `autoFocus`.
  useInsertionEffect(() => {
    before.current = document.activeElement;
    // By then the sheet has left the page.
    return () => queueMicrotask(() => giveBack(before.current));
  }, []);

  // Who types on needn't wait for that. The key that closes the sheet still belongs to it.
  useEffect(() => {
    if (isOpen || !isTextEntry(before.current)) return;
    const timer = setTimeout(() => giveBack(before.current));
    return () => clearTimeout(timer);
  }, [isOpen]);

  return null;
}

function giveBack(before: Element | null) {
  const { activeElement, body } = document;
  const isFree = activeElement === body || activeElement?.closest('[data-closed]');
  if (!isFree) return;
  // On phones the keyboard would pop up for somebody who wasn't typing.
  const hasKeys = matchMedia('(pointer: fine)').matches;
  const others = trail.map((place) => place.deref());
  [before, ...others.filter((place) => hasKeys || !isTextEntry(place ?? null))].some(takesFocus);
}

function takesFocus(place: Element | null | undefined): boolean {
  if (!(place instanceof HTMLElement) || place.closest('[data-closed]')) return false;
  place.focus({ preventScroll: true });
  return document.activeElement === place && place !== document.body;
}
