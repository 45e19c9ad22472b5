import { useEffect } from 'react';
import { newLocalId } from '../browser/newLocalId.ts';
import { useLeaveGuard } from '../navigation/useLeaveGuard.ts';

/** Numbers of forms with changes that aren't saved yet, and with changes that are being sent. */
const forms = { unsaved: 0, beingSent: 0 };

/** Fires `change` when unsaved work appears, is being sent, or is saved or discarded. */
export const unsavedWorkEvents = new EventTarget();

const lockPrefix = 'tv.unsaved.';
const ownLock = lockPrefix + newLocalId();

/** Tells other tabs that this one has unsaved work, until the returned function is called. */
function holdOwnLock(): () => void {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  navigator.locks?.request(ownLock, { mode: 'shared' }, () => released).catch(() => {});
  return release;
}

/** Tells whether another tab has unsaved work. Always false in browsers without Web Locks. */
export async function hasUnsavedWorkElsewhere(): Promise<boolean> {
  const { held = [] } = (await navigator.locks?.query().catch(() => undefined)) ?? {};
  return held.some(({ name }) => name?.startsWith(lockPrefix) && name !== ownLock);
}

function count(kind: keyof typeof forms, change: 1 | -1) {
  forms[kind] += change;
  unsavedWorkEvents.dispatchEvent(new Event('change'));
}

/** Tells whether the page has unsaved work. Work that is being sent doesn't count. */
export const hasUnsavedWork = () => forms.unsaved > 0;

/** Tells whether changes on the page are being sent to the server. */
export const isWorkBeingSent = () => forms.beingSent > 0;

/**
 * Asks before the user leaves a page with unsaved work. `loss` describes what would be lost. `SaveBar` already does
 * this for its page.
 */
export function useUnsavedWork(isUnsaved: boolean, loss: string, isSending = false) {
  useLeaveGuard(isUnsaved, {
    title: 'Sair sem salvar?',
    description: loss,
    confirmLabel: 'Sair sem salvar',
    cancelLabel: 'Continuar editando',
    tone: 'danger',
  });
  useEffect(() => {
    if (!isUnsaved) return;
    const kind = isSending ? 'beingSent' : 'unsaved';
    count(kind, 1);
    const release = isSending ? undefined : holdOwnLock();
    return () => {
      count(kind, -1);
      release?.();
    };
  }, [isUnsaved, isSending]);
}
