import { useMutation, useQueryClient } from '@tanstack/react-query';
import type {
  AccountEntryInput,
  AccountEntryReply,
  CustomerAccountEntry,
  StatementLinkReply,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { refreshAreas } from '#core/query/refreshAreas.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { applyCustomerUpdate } from './customers.ts';
import { customerKeys } from './keys.ts';

const idOf = (entry: CustomerAccountEntry) => entry.id;

/** What the customer bought on credit and paid, newest first. */
export function useCustomerAccount(customerId: string) {
  return usePagedQuery<CustomerAccountEntry>({
    queryKey: customerKeys.account(customerId),
    path: apiPath`/customers/${customerId}/account`,
    pageSize: 30,
    idOf,
  });
}

export function useAddAccountEntry(customerId: string) {
  const onSuccess = useBalanceUpdate();
  return useExclusiveMutation({
    mutationFn: (entry: AccountEntryInput) =>
      api.post<AccountEntryReply>(apiPath`/customers/${customerId}/account`, entry),
    onSuccess,
  });
}

/** Books the inverse of an entry; none is ever deleted. */
export function useCancelAccountEntry(customerId: string) {
  const onSuccess = useBalanceUpdate();
  return useExclusiveMutation({
    mutationFn: (entryId: string) =>
      api.post<AccountEntryReply>(apiPath`/customers/${customerId}/account/${entryId}/cancel`),
    onSuccess,
  });
}

export function useStatementLink(customerId: string) {
  return useMutation({
    mutationFn: ({ regenerate = false }: { regenerate?: boolean } = {}) =>
      api.post<StatementLinkReply>(apiPath`/customers/${customerId}/statement-link`, {
        regenerate,
      }),
  });
}

function useBalanceUpdate() {
  const cache = useQueryClient();
  return ({ customer }: AccountEntryReply) => {
    refreshAreas(cache, 'finance');
    return applyCustomerUpdate(cache, customer);
  };
}
