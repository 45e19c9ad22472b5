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
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { financeKeys } from './keys.ts';

interface AccountListOptions {
  includeArchived?: boolean;
  enabled?: boolean;
}

/** Loads the store's accounts with their balances, and the money that isn't assigned to any account. */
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

/** Returns the accounts that aren't archived. Null: still loading, or the member lacks the permission. */
export function useFinanceAccounts(): FinanceAccount[] | null {
  const { data } = useAccountList({ enabled: usePermission('finance.view') });
  return data?.accounts.filter(({ isActive }) => isActive) ?? null;
}

/** Loads an account's movements between two days, both included. Without dates, the last 30 days. */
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
    // While another period of the same account loads, the old period stays visible. When the user opens another
    // account, the old statement disappears.
    placeholderData: (before) => (before?.account.id === id ? before : undefined),
  });
}

/** Complete list of the payment methods and providers assigned to an account. Replaces the previous list. */
export type AccountRouting = PaymentRouting & { id: string };

/** Function that returns the assignments to save, based on the latest settings and accounts on the server. */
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
      // The deleted account is removed from the cache before other queries reload, so that none of them requests it.
      onSuccess: (_reply, id) => forget(id),
      meta: { changes },
    }),
    /** Saves the accounts one after the other, since each request changes the same payment settings. */
    route: useExclusiveMutation({
      mutationFn: async (planOn: RoutingPlan) => {
        const saved = new Set<string>();
        const saveNext = () =>
          saveMerged('/company', async ({ settings }: Company, seen) => {
            const query = { includeArchived: true };
            const list = await api.getForSave<AccountOverview>('/finance/accounts', query);
            const next = planOn(settings.payment, list).find(({ id }) => !saved.has(id));
            if (!next) return false;
            const { id, ...routing } = next;
            await api.put<FinanceAccount>(apiPath`/finance/accounts/${id}/routing`, routing, {
              seen,
            });
            saved.add(id);
            return true;
          });
        while (await saveNext());
      },
      // Reloads the accounts after a failure too, since some may already have been saved.
      meta: { changes, alsoWhenRefused: true },
    }),
  };
}
