import { toast } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { useConfirmForAllTabs } from './useConfirmForAllTabs.ts';

const question = {
  title: 'Trocar de loja em todas as abas?',
  confirmLabel: 'Trocar de loja',
  cancelLabel: 'Ficar nesta loja',
};

/**
 * Returns a function that switches to another store, in all tabs. Asks first if unsaved work would be lost, on this
 * page or in another tab.
 */
export function useSwitchStore() {
  const { switchCompany } = useAuth();
  const confirmForAllTabs = useConfirmForAllTabs();
  return async (companyId: string) => {
    if (!(await confirmForAllTabs(paths.home, question))) return;
    try {
      await switchCompany(companyId);
    } catch (error) {
      toast.error(errorMessage(error));
    }
  };
}
