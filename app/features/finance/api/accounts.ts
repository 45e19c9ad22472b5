import { useQuery } from '@tanstack/react-query';
import type { FinanceAccount } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { usePermission } from '#core/session/usePermission.ts';

/** The accounts that can receive money. Null until they are known, and for those who may not see them. */
export function useFinanceAccounts(): FinanceAccount[] | null {
  const { data } = useQuery({
    queryKey: ['finance', 'accounts'],
    queryFn: ({ signal }) =>
      api.get<{ accounts: FinanceAccount[] }>('/finance/accounts', {}, { signal }),
    enabled: usePermission('finance.view'),
    staleTime: 60_000,
  });
  return data?.accounts.filter(({ isActive }) => isActive) ?? null;
}
