import {
  keepPreviousData,
  skipToken,
  useMutation,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import type {
  AccountOverview,
  AccountStatement,
  Company,
  DayKey,
  FinanceAccount,
  FinanceAccountChange,
  FinanceAccountInput,
  PaymentRouting,
  PaymentSettings,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { financeKeys } from './keys.ts';

interface AccountListOptions {
  includeArchived?: boolean;
  enabled?: boolean;
}

/** The shop's accounts, what they hold, and the money that lies in none. */
export function useAccountList({
  includeArchived = false,
  enabled = true,
}: AccountListOptions = {}) {
  return useQuery({
    queryKey: financeKeys.accounts(includeArchived),
    queryFn: ({ signal }) =>
      api.get<AccountOverview>('/finance/accounts', { includeArchived }, { signal }),
    enabled,
    staleTime: 30_000,
    placeholderData: keepPreviousData,
  });
}

/** The accounts that can receive money. Null until they are known, and for those who may not see them. */
export function useFinanceAccounts(): FinanceAccount[] | null {
  const { data } = useAccountList({ enabled: usePermission('finance.view') });
  return data?.accounts.filter(({ isActive }) => isActive) ?? null;
}

/** What moved from one day to another, both included. Without them: the last 30 days. */
export function useAccountStatement(
  id: string | undefined,
  { from, to }: { from?: DayKey; to?: DayKey } = {},
) {
  return useQuery({
    queryKey: financeKeys.statement(id ?? '', from, to),
    queryFn: id
      ? ({ signal }) =>
          api.get<AccountStatement>(
            apiPath`/finance/accounts/${id}/statement`,
            { from, to },
            { signal },
          )
      : skipToken,
    staleTime: 60_000,
    // Another period may be on its way; another account is another matter.
    placeholderData: (before) => (before?.account.id === id ? before : undefined),
  });
}

/** What lands in an account from now on, whole. */
export type AccountRouting = PaymentRouting & { id: string };

/** Where money lands by what is stored at this moment. */
type RoutingPlan = (payment: PaymentSettings, list: AccountOverview) => readonly AccountRouting[];

const changes = changedBy.financeAccounts;

export function useAccountMutations() {
  const cache = useQueryClient();

  function forget(id: string) {
    cache.setQueriesData<AccountOverview>({ queryKey: financeKeys.accountLists }, (list) => {
      if (!list) return list;
      return { ...list, accounts: list.accounts.filter((account) => account.id !== id) };
    });
    cache.removeQueries({ queryKey: financeKeys.statements(id) });
  }

  return {
    create: useExclusiveMutation({
      mutationFn: (account: FinanceAccountInput) =>
        api.post<FinanceAccount>('/finance/accounts', account),
      meta: { changes },
    }),
    update: useExclusiveMutation({
      mutationFn: ({ id, input }: { id: string; input: FinanceAccountChange }) =>
        api.patch<FinanceAccount>(apiPath`/finance/accounts/${id}`, input),
      meta: { changes },
    }),
    remove: useMutation({
      mutationFn: (id: string) => api.del<void>(apiPath`/finance/accounts/${id}`),
      // Before anything is read again: nobody should ask for what is gone.
      onSuccess: (_reply, id) => forget(id),
      meta: { changes },
    }),
    /** One account after the other: what one gives up, the next takes over. */
    route: useExclusiveMutation({
      mutationFn: async (planOn: RoutingPlan) => {
        const { settings } = await api.getForSave<Company>('/company');
        const list = await api.getForSave<AccountOverview>('/finance/accounts', {
          includeArchived: true,
        });
        for (const { id, ...routing } of planOn(settings.payment, list)) {
          await api.put<FinanceAccount>(apiPath`/finance/accounts/${id}/routing`, routing);
        }
      },
      // Some may have been written before one was refused.
      meta: { changes, alsoWhenRefused: true },
    }),
  };
}
