import {
  useIsMutating,
  useMutation,
  useMutationState,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import type { AiSummary } from '@torvi/contracts';
import { useEffect } from 'react';
import { api } from '#core/api/client.ts';
import { changedBy } from '#core/query/changedBy.ts';

const queryKey = ['intelligence', 'ai-summary'];
const mutationKey = ['intelligence', 'generate-ai-summary'];

export function useAiSummary() {
  return useQuery({
    queryKey,
    queryFn: ({ signal }) => api.get<AiSummary>('/intelligence/ai-summary', {}, { signal }),
    staleTime: 60_000,
  });
}

export function useGenerateAiSummary() {
  const { mutate } = useMutation({
    mutationKey,
    mutationFn: () => api.post<AiSummary>('/intelligence/ai-summary'),
    meta: {
      record: (summary: AiSummary) => [queryKey, summary] as const,
      changes: changedBy.account,
    },
    // If the request fails after the user has left the page, the error is kept for ten minutes, to be shown when the
    // user comes back.
    gcTime: 10 * 60_000,
  });
  const sent = useQueryClient().getMutationCache();
  useEffect(
    () => () => {
      for (const read of sent.findAll({ mutationKey, status: 'error' })) sent.remove(read);
    },
    [sent],
  );
  // State and error come from the mutation cache, because the request may have been started on an earlier visit to the
  // page.
  const isRunning = useIsMutating({ mutationKey }) > 0;
  const last = useMutationState({ filters: { mutationKey }, select: ({ state }) => state.error });
  return { generate: () => mutate(), isRunning, error: last.at(-1) ?? null };
}
