import { toast, useConfirm } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { hasUnsavedWorkElsewhere } from '#core/form/useUnsavedWork.ts';
import { confirmLeavingFor } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

const lossElsewhere = {
  title: 'Trocar de loja em todas as abas?',
  description: 'Em outra aba há alterações que ainda não foram salvas. Elas serão perdidas.',
  confirmLabel: 'Trocar de loja',
  cancelLabel: 'Ficar nesta loja',
  tone: 'danger',
} as const;

/**
 * Returns a function that switches to another store, in all tabs. Asks first if unsaved work would be lost, on this
 * page or in another tab.
 */
export function useSwitchStore() {
  const { switchCompany } = useAuth();
  const confirm = useConfirm();
  return async (companyId: string) => {
    if (!(await confirmLeavingFor(paths.home))) return;
    if ((await hasUnsavedWorkElsewhere()) && !(await confirm(lossElsewhere))) return;
    try {
      await switchCompany(companyId);
    } catch (error) {
      toast.error(errorMessage(error));
    }
  };
}
