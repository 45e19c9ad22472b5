import type { EntryBatchRequest, FinanceEntry } from '@torvi/contracts';
import { useEntryMutations } from '../../api/entries.ts';
import { showBatchResult } from './showBatchResult.ts';

export function useEntryBatch(entries: readonly FinanceEntry[], onDone: () => void) {
  const { batch } = useEntryMutations();
  return {
    isSending: batch.isPending,
    send(change: Omit<EntryBatchRequest, 'ids'>, doneText: (changed: number) => string) {
      const request = { ...change, ids: entries.map(({ id }) => id) };
      batch.mutate(request, {
        onSuccess(result) {
          showBatchResult(result, doneText);
          onDone();
        },
      });
    },
  };
}
