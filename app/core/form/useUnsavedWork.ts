import { useLeaveGuard } from '../navigation/useLeaveGuard.ts';

/**
 * Asks before the page of a form is left with unsaved work; `loss` says what would be gone. `SaveBar` does it
 * for its page.
 */
export function useUnsavedWork(isUnsaved: boolean, loss: string) {
  useLeaveGuard(isUnsaved, {
    title: 'Sair sem salvar?',
    description: loss,
    confirmLabel: 'Sair sem salvar',
    cancelLabel: 'Continuar editando',
    tone: 'danger',
  });
}
