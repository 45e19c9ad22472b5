import { useMutation, useQuery } from '@tanstack/react-query';
import type {
  Recurrence,
  RecurrenceChange,
  RecurrenceInput,
  RecurrenceResult,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

export function useRecurrenceList() {
  return useQuery({
    queryKey: financeKeys.recurrences,
    queryFn: ({ signal }) => api.get<Recurrence[]>('/finance/recurrences', {}, { signal }),
  });
}

const meta = { changes: changedBy.finance };

export function useRecurrenceMutations() {
  return {
    create: useExclusiveMutation({
      mutationFn: (recurrence: RecurrenceInput) =>
        api.post<RecurrenceResult>('/finance/recurrences', recurrence),
      meta,
    }),
    update: useExclusiveMutation({
      mutationFn: ({ id, input }: { id: string; input: RecurrenceChange }) =>
        api.patch<RecurrenceResult>(apiPath`/finance/recurrences/${id}`, input),
      meta,
    }),
    remove: useExclusiveMutation({
      mutationFn: ({ id, keepPending }: { id: string; keepPending: boolean }) =>
        api.del<RecurrenceResult>(apiPath`/finance/recurrences/${id}`, { query: { keepPending } }),
      meta,
    }),
    /** Creates the bills of the next weeks at once, instead of waiting for the server's hourly run. */
    generate: useMutation({
      mutationFn: () => api.post<RecurrenceResult>('/finance/recurrences/generate'),
      meta,
    }),
  };
}
