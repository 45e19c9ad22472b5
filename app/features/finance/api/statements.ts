import { useMutation, useQuery } from '@tanstack/react-query';
import {
  addDays,
  type EntryListPage,
  type FinanceEntry,
  lacksFine,
  nextPage,
  type ReconciliationStatus,
  type StatementCreateInput,
  type StatementImport,
  type StatementLine,
  type StatementLinePage,
  type StatementMatchInput,
  type StatementUploadResult,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import { financeKeys } from './keys.ts';

/** Loads the list of bank statement files imported for an account, newest first. */
export function useStatementImports(accountId: string) {
  return useQuery({
    queryKey: financeKeys.bankStatements(accountId),
    queryFn: ({ signal }) =>
      api.get<StatementImport[]>(
        apiPath`/finance/accounts/${accountId}/statements`,
        {},
        { signal },
      ),
  });
}

/** Loads the imported bank statement lines in one status. Each page also has the number of lines in every status. */
export function useStatementLines(
  accountId: string,
  status: ReconciliationStatus,
  enabled: boolean,
) {
  return usePagedQuery<StatementLine, StatementLinePage>({
    queryKey: financeKeys.bankLines(accountId, status),
    path: apiPath`/finance/accounts/${accountId}/statement-lines`,
    filters: { status },
    pageSize: 100,
    enabled,
  });
}

/** Maximum number of days between a bank statement line and an entry that can be matched with it by hand. */
const reachDays = 45;

/**
 * Loads entries that could match a bank statement line: paid entries with the same amount, paid bills whose late fee is
 * missing in the entry, and all pending entries, whose amount may still change. Reads all pages, since matching entries
 * can be on any page.
 */
export function useMatchableEntries({ amountCents, postedAt }: StatementLine, enabled: boolean) {
  const day = postedAt.slice(0, 10);
  const query = {
    type: amountCents < 0 ? 'expense' : 'income',
    from: addDays(day, -reachDays),
    to: addDays(day, reachDays),
    sort: 'date_asc',
    pageSize: 200,
  };
  const size = Math.abs(amountCents);
  const fits = (entry: FinanceEntry) =>
    (entry.status === 'pending' ||
      (entry.status === 'paid' && entry.amountCents === size) ||
      lacksFine(entry, { day, amountCents })) &&
    !entry.reconciled &&
    !entry.transferId;

  return useQuery({
    queryKey: financeKeys.entriesOfAmount({ ...query, size }),
    queryFn: async ({ signal }) => {
      const found: FinanceEntry[] = [];
      for (let page: number | undefined = 1; page; ) {
        const answer: EntryListPage = await api.get(
          '/finance/entries',
          { ...query, page },
          { signal },
        );
        found.push(...answer.items.filter(fits));
        page = nextPage(answer);
      }
      return found;
    },
    enabled,
  });
}

interface StatementUpload {
  accountId: string;
  file: File;
  /** Set for credit card statements that list purchases as positive amounts. */
  invertSigns: boolean;
}

const meta = { changes: changedBy.finance };

export function useStatementMutations() {
  return {
    upload: useExclusiveMutation({
      mutationFn: ({ accountId, file, invertSigns }: StatementUpload) => {
        const form = new FormData();
        form.set('invertSigns', String(invertSigns));
        form.set('file', file, file.name);
        return api.post<StatementUploadResult>(
          apiPath`/finance/accounts/${accountId}/statements`,
          form,
        );
      },
      meta,
    }),
    removeImport: useMutation({
      mutationFn: (id: string) => api.del<{ deleted: number }>(apiPath`/finance/statements/${id}`),
      meta,
    }),
    match: useExclusiveMutation({
      mutationFn: ({ id, ...partner }: StatementMatchInput & { id: string }) =>
        api.post<unknown>(apiPath`/finance/statement-lines/${id}/match`, partner),
      meta,
    }),
    create: useExclusiveMutation({
      mutationFn: ({ id, ...entry }: StatementCreateInput & { id: string }) =>
        api.post<unknown>(apiPath`/finance/statement-lines/${id}/create`, entry),
      meta,
    }),
    ignore: useMutation({
      mutationFn: (id: string) => api.post<unknown>(apiPath`/finance/statement-lines/${id}/ignore`),
      meta,
    }),
    unmatch: useMutation({
      mutationFn: (id: string) =>
        api.post<unknown>(apiPath`/finance/statement-lines/${id}/unmatch`),
      meta,
    }),
  };
}
