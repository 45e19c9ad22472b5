import { useMutation, useQuery } from '@tanstack/react-query';
import type {
  BatchResult,
  EntryBatchRequest,
  EntryCreateResult,
  EntryDeleteScope,
  EntryListPage,
  EntryListQuery,
  EntryPayRequest,
  EntryUpdateRequest,
  FinanceEntry,
  FinanceEntryInput,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { financeKeys } from './keys.ts';

export type EntryFilterQuery = Omit<EntryListQuery, 'page' | 'pageSize'>;

/** Loads entries page by page. The totals of all matching entries are in `data.pages[0]`. */
export function useEntryList(filters: EntryFilterQuery) {
  return usePagedQuery<FinanceEntry, EntryListPage>({
    queryKey: financeKeys.entries(filters),
    path: '/finance/entries',
    filters,
    pageSize: 50,
    keepsPrevious: true,
  });
}

/** Loads only the first page of entries, for cards that show just a few. */
export function useEntryPage(filters: EntryFilterQuery & { pageSize: number }, enabled = true) {
  return useQuery({
    queryKey: financeKeys.entryPage(filters),
    queryFn: ({ signal }) => api.get<EntryListPage>('/finance/entries', filters, { signal }),
    enabled,
  });
}

/** Loads an entry. Without an id, no request is sent. */
export function useEntry(id: string | null | undefined) {
  return useQuery({
    queryKey: financeKeys.entry(id ?? ''),
    queryFn: ({ signal }) =>
      api.get<FinanceEntry>(apiPath`/finance/entries/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

interface EntryChange {
  id: string;
  input: EntryUpdateRequest;
}

const changes = changedBy.finance;

export function useEntryMutations() {
  return {
    create: useExclusiveMutation({
      mutationFn: (entry: FinanceEntryInput) =>
        api.post<EntryCreateResult>('/finance/entries', entry),
      meta: { changes },
    }),
    update: useExclusiveMutation({
      mutationFn: ({ id, input }: EntryChange) =>
        api.patch<FinanceEntry>(apiPath`/finance/entries/${id}`, input),
      meta: { changes },
    }),
    pay: useExclusiveMutation({
      mutationFn: ({ id, ...payment }: EntryPayRequest & { id: string }) =>
        api.post<FinanceEntry>(apiPath`/finance/entries/${id}/pay`, payment),
      meta: { changes, alsoWhenRefused: true },
    }),
    unpay: useMutation({
      mutationFn: (id: string) => api.post<FinanceEntry>(apiPath`/finance/entries/${id}/unpay`),
      meta: { changes },
    }),
    remove: useExclusiveMutation({
      mutationFn: ({ id, scope }: { id: string; scope: EntryDeleteScope }) =>
        api.del<{ deleted: number }>(apiPath`/finance/entries/${id}`, { query: { scope } }),
      meta: { changes },
    }),
    batch: useExclusiveMutation({
      mutationFn: (request: EntryBatchRequest) =>
        api.post<BatchResult>('/finance/entries/batch', request),
      meta: { changes },
    }),
  };
}
