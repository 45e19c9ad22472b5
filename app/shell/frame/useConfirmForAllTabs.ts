import { useConfirm } from '@torvi/ui';
import { hasUnsavedWork, hasUnsavedWorkElsewhere } from '#core/form/useUnsavedWork.ts';
import { confirmLeavingFor } from '#core/navigation/appHistory.ts';

interface Question {
  title: string;
  confirmLabel: string;
  cancelLabel: string;
}

/**
 * Returns a function that asks before an action that closes the screens of all tabs, if unsaved work would be lost.
 * Asks only once, even if several tabs have such work. `pathname`: path that this tab opens next. Resolves to whether
 * to go on.
 */
export function useConfirmForAllTabs() {
  const confirm = useConfirm();
  return async (pathname: string, question: Question): Promise<boolean> => {
    if (!(await hasUnsavedWorkElsewhere())) return confirmLeavingFor(pathname);
    const place = hasUnsavedWork() ? 'Nesta e em outra aba' : 'Em outra aba';
    return confirm({
      ...question,
      description: `${place} há alterações que ainda não foram salvas. Elas serão perdidas.`,
      tone: 'danger',
    });
  };
}
