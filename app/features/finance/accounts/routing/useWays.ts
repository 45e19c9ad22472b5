import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../../api/accounts.ts';
import { waysIn } from './routing.ts';

/** The ways for money to arrive, and the accounts in which they can end, the archived ones too. */
export function useWays() {
  const list = useAccountList({ includeArchived: true });
  const { payment } = useMe().company.settings;
  return { list, accounts: list.data?.accounts ?? [], ways: waysIn(payment, list.data) };
}
