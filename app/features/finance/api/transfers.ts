import { keepPreviousData, useMutation, useQuery } from '@tanstack/react-query';
import type {
  AccountTransfer,
  AccountTransferInput,
  PagedList,
  TransferListQuery,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

/** Loads transfers between accounts, newest first. */
export function useTransferList(query: TransferListQuery, enabled = true) {
  return useQuery({
    queryKey: financeKeys.transfers(query),
    queryFn: ({ signal }) =>
      api.get<PagedList<AccountTransfer>>('/finance/transfers', query, { signal }),
    placeholderData: keepPreviousData,
    enabled,
  });
}

const changes = changedBy.finance;

export function useTransferMutations() {
  return {
    create: useExclusiveMutation({
      mutationFn: (transfer: AccountTransferInput) =>
        api.post<AccountTransfer>('/finance/transfers', transfer),
      meta: { changes },
    }),
    remove: useMutation({
      mutationFn: (id: string) => api.del<void>(apiPath`/finance/transfers/${id}`),
      meta: { changes },
    }),
  };
}
