import type { FinanceEntry } from '@torvi/contracts';
import { type EntryBatch, useEntryMutations } from '../../api/entries.ts';
import { showBatchResult } from './showBatchResult.ts';

export function useEntryBatch(entries: readonly FinanceEntry[], onDone: () => void) {
  const { batch } = useEntryMutations();
  return {
    isSending: batch.isPending,
    send(change: Omit<EntryBatch, 'entries'>, doneText: (changed: number) => string) {
      batch.mutate(
        { ...change, entries },
        {
          onSuccess(result) {
            showBatchResult(result, doneText);
            onDone();
          },
        },
      );
    },
  };
}
