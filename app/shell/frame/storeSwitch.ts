import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { errorMessage } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';

interface StoreToOpen {
  openStore: string;
}

/**
 * Switches to another store by leaving for the home screen with the wish to open it. A screen with
 * unsaved work asks first, and when its user stays, the store stays too.
 */
export function useSwitchStore() {
  const navigate = useNavigate();
  return (companyId: string) =>
    navigate(paths.home, { state: { openStore: companyId } satisfies StoreToOpen });
}

/** Opens the store that an address was reached for. The app's frame runs it. */
export function useStoreToOpen() {
  const location = useLocation();
  const navigate = useNavigate();
  const { switchCompany } = useAuth();
  const companyId = (location.state as Partial<StoreToOpen> | null)?.openStore;

  const open = useEffectEvent(async (id: string) => {
    // Going back to this entry later must not switch again.
    await navigate(location, { replace: true, state: null });
    try {
      await switchCompany(id);
    } catch (error) {
      toast.error(errorMessage(error));
    }
  });
  useEffect(() => {
    if (companyId) void open(companyId);
  }, [companyId]);
}
