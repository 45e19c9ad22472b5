import { toast } from '@torvi/ui';
import { errorMessage } from '#core/api/errors.ts';
import { mayLeaveFor } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

/** Switches to another store. A screen with unsaved work asks first, and when its user stays, the store stays too. */
export function useSwitchStore() {
  const { switchCompany } = useAuth();
  return async (companyId: string) => {
    if (!(await mayLeaveFor(paths.home))) return;
    try {
      await switchCompany(companyId);
    } catch (error) {
      toast.error(errorMessage(error));
    }
  };
}
