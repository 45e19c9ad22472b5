import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../../api/accounts.ts';
import { routableMethodsWithAccounts } from './routing.ts';

/** The ways for money to arrive, and the accounts in which they can end, the archived ones too. */
export function usePaymentRouting() {
  const list = useAccountList({ includeArchived: true });
  const { payment } = useMe().company.settings;
  return {
    list,
    accounts: list.data?.accounts ?? [],
    ways: routableMethodsWithAccounts(payment, list.data),
  };
}
