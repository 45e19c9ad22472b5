import { useEffect } from 'react';
import { useLeaveGuard } from '../navigation/useLeaveGuard.ts';

let unsavedForms = 0;

/** Fires `change` when unsaved work appears, is sent or is gone. */
export const unsavedWorkEvents = new EventTarget();

function countUnsaved(change: 1 | -1) {
  unsavedForms += change;
  unsavedWorkEvents.dispatchEvent(new Event('change'));
}

/** Whether something is typed on screen that would be lost with it. What is on its way is not. */
export const hasUnsavedWork = () => unsavedForms > 0;

/**
 * Asks before the page of a form is left with unsaved work; `loss` says what would be gone. `SaveBar` does it
 * for its page.
 */
export function useUnsavedWork(isUnsaved: boolean, loss: string, isSending = false) {
  useLeaveGuard(isUnsaved, {
    title: 'Sair sem salvar?',
    description: loss,
    confirmLabel: 'Sair sem salvar',
    cancelLabel: 'Continuar editando',
    tone: 'danger',
  });
  const wouldBeLost = isUnsaved && !isSending;
  useEffect(() => {
    if (!wouldBeLost) return;
    countUnsaved(1);
    return () => countUnsaved(-1);
  }, [wouldBeLost]);
}
