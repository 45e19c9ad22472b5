import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../../api/accounts.ts';
import { waysToRoute } from './routing.ts';

/** The ways for money to arrive, and the accounts in which they can end, the archived ones too. */
export function useWays() {
  const accounts = useAccountList({ includeArchived: true }).data?.accounts;
  const isGone = (id: string | null) => accounts?.every((account) => account.id !== id) ?? false;
  const ways = waysToRoute(useMe().company.settings.payment).map((way) =>
    // Another device may have deleted it since the settings were read.
    isGone(way.accountId) ? { ...way, accountId: null } : way,
  );
  return { accounts: accounts ?? [], ways };
}
