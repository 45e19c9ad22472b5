import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../../api/accounts.ts';
import { currentRoutableMethods } from './routing.ts';

/** Loads all payment methods and providers with their accounts. Archived accounts are included. */
export function usePaymentRouting() {
  const list = useAccountList({ includeArchived: true });
  const { payment } = useMe().company.settings;
  return {
    list,
    accounts: list.data?.accounts ?? [],
    ways: currentRoutableMethods(payment, list.data),
  };
}
