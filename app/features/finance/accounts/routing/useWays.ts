import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../../api/accounts.ts';
import { waysToRoute } from './routing.ts';

/** The ways for money to arrive, and the accounts in which they can end, the archived ones too. */
export function useWays() {
  const list = useAccountList({ includeArchived: true });
  const { accounts, unassigned } = list.data ?? {};
  const isGone = (id: string | null) => accounts?.every((account) => account.id !== id) ?? false;
  const { payment } = useMe().company.settings;
  const ways = waysToRoute(payment, unassigned?.byMethod ?? []).map((way) =>
    // Another device may have deleted it since the settings were read.
    isGone(way.accountId) ? { ...way, accountId: null } : way,
  );
  return { list, accounts: accounts ?? [], ways };
}
