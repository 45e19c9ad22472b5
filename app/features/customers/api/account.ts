import { useMutation } from '@tanstack/react-query';
import type {
  AccountEntryInput,
  AccountEntryReply,
  Customer,
  CustomerAccountEntry,
  StatementLinkReply,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { customerCacheEntry } from './customers.ts';
import { customerKeys } from './keys.ts';

const accountWrite = {
  changes: changedBy.fiado,
  record: ({ customer }: AccountEntryReply) => customerCacheEntry(customer),
};

export function useCustomerAccount(customerId: string) {
  return usePagedQuery<CustomerAccountEntry>({
    queryKey: customerKeys.account(customerId),
    path: apiPath`/customers/${customerId}/account`,
    pageSize: 30,
  });
}

/**
 * Books an entry in the account of a customer, as the user saw it (`recordAtInput`). `tell` is called even if the sheet
 * was closed meanwhile: without a confirmation, the user might book the entry again.
 */
export function useAddAccountEntry(
  { id, balanceCents, debtLoweredAt }: Customer,
  tell: (reply: AccountEntryReply) => void,
) {
  return useExclusiveMutation({
    onSuccess: tell,
    mutationFn: (entry: AccountEntryInput) =>
      api.post<AccountEntryReply>(apiPath`/customers/${id}/account`, entry, {
        // A payment stays right if the customer has bought more meanwhile, but not if she has paid already.
        seen: {
          [apiPath`/customers/${id}`]:
            entry.type === 'payment' ? { debtLoweredAt } : { balanceCents },
        },
      }),
    meta: accountWrite,
  });
}

/** Reverses an entry by booking its opposite. Entries are never deleted. */
export function useCancelAccountEntry(customerId: string) {
  return useExclusiveMutation({
    mutationFn: (entryId: string) =>
      api.post<AccountEntryReply>(apiPath`/customers/${customerId}/account/${entryId}/cancel`),
    meta: accountWrite,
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
