import { useLeaveGuard } from '../navigation/useLeaveGuard.ts';

/**
 * Asks before the page of a form is left with unsaved work; `loss` says what would be gone. Returns the way
 * to leave without a question, for when the work was saved.
 */
export function useUnsavedWork(isUnsaved: boolean, loss: string) {
  return useLeaveGuard(isUnsaved, {
    title: 'Sair sem salvar?',
    description: loss,
    confirmLabel: 'Sair sem salvar',
    cancelLabel: 'Continuar editando',
    tone: 'danger',
  });
}
