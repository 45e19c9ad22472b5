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
  SeenValues,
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
  entry: FinanceEntry;
  input: EntryUpdateRequest;
}

/** Names what the user saw of an entry, since a colleague may have paid it or corrected its amount meanwhile. */
const seenEntry = ({ id, status, amountCents }: FinanceEntry): SeenValues => ({
  [apiPath`/finance/entries/${id}`]: { status, amountCents },
});

/** Tells whether a change of these fields would be wrong after a colleague's payment or correction. */
const changesMoney = ({ amountCents, accountId, paid, paidAt }: EntryUpdateRequest) =>
  [amountCents, accountId, paid, paidAt].some((value) => value !== undefined);

export interface EntryBatch extends Omit<EntryBatchRequest, 'ids'> {
  entries: readonly FinanceEntry[];
}

const changes = changedBy.finance;
const entryWrite = {
  changes,
  record: (entry: FinanceEntry) => [financeKeys.entry(entry.id), entry] as const,
};

/** Names what would make a change of many entries wrong. The server skips entries to which the change doesn't apply. */
function seenInBatch(action: EntryBatch['action'], entries: readonly FinanceEntry[]): SeenValues {
  const valuesOf = ({ status, amountCents }: FinanceEntry) => {
    if (action === 'pay') return { amountCents };
    // A bill that was deleted meanwhile has no payment either, so it refuses nothing.
    return action === 'delete' && status === 'pending' ? { paidAt: null } : undefined;
  };
  return Object.fromEntries(
    entries.flatMap((entry) => {
      const values = valuesOf(entry);
      return values ? [[apiPath`/finance/entries/${entry.id}`, values]] : [];
    }),
  );
}

export function useEntryMutations() {
  return {
    create: useExclusiveMutation({
      mutationFn: (entry: FinanceEntryInput) =>
        api.post<EntryCreateResult>('/finance/entries', entry),
      meta: { changes },
    }),
    update: useExclusiveMutation({
      mutationFn: ({ entry, input }: EntryChange) =>
        api.patch<FinanceEntry>(
          apiPath`/finance/entries/${entry.id}`,
          input,
          changesMoney(input) ? { seen: seenEntry(entry) } : {},
        ),
      meta: entryWrite,
    }),
    pay: useExclusiveMutation({
      mutationFn: ({ entry, ...payment }: EntryPayRequest & { entry: FinanceEntry }) =>
        api.post<FinanceEntry>(apiPath`/finance/entries/${entry.id}/pay`, payment, {
          seen: seenEntry(entry),
        }),
      meta: { ...entryWrite, alsoWhenRefused: true },
    }),
    unpay: useMutation({
      mutationFn: (id: string) => api.post<FinanceEntry>(apiPath`/finance/entries/${id}/unpay`),
      meta: entryWrite,
    }),
    remove: useExclusiveMutation({
      mutationFn: ({ entry, scope }: { entry: FinanceEntry; scope: EntryDeleteScope }) =>
        api.del<{ deleted: number }>(apiPath`/finance/entries/${entry.id}`, {
          query: { scope },
          seen: seenEntry(entry),
        }),
      meta: { changes },
    }),
    batch: useExclusiveMutation({
      mutationFn: ({ entries, ...change }: EntryBatch) =>
        api.post<BatchResult>(
          '/finance/entries/batch',
          { ...change, ids: entries.map(({ id }) => id) },
          { seen: seenInBatch(change.action, entries) },
        ),
      meta: { changes },
    }),
  };
}
