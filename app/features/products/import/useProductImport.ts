/*
 * Holds the state of one import, from choosing a file to sending its rows. Reading yields `sheet`,
 * its ready rows become `left`, and `send` passes these on in batches while `progress` counts
 * them. After a failure, `left` comes from the outcome, so sending again continues with the
 * remaining rows.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { changedBy } from '#core/query/changedBy.ts';
import { type ImportOutcome, importInBatches } from './importInBatches.ts';
import { isReady, type ReadyRow } from './mapProductImportRows.ts';
import { readImportFile } from './readImportFile.ts';

interface ImportProgress {
  done: number;
  total: number;
}

export function useProductImport() {
  const reading = useMutation({ mutationFn: readImportFile });
  const [progress, setProgress] = useState<ImportProgress | null>(null);
  const [outcome, setOutcome] = useState<ImportOutcome | null>(null);

  const sending = useMutation({
    async mutationFn(rows: ReadyRow[]) {
      const total = rows.length;
      setProgress({ done: 0, total });
      const next = await importInBatches(rows, (done) => setProgress({ done, total }));
      setProgress(null);
      // Adds to the earlier attempts: 40 products created before a failure and 10 after it give
      // 50. `left` and `error` come from the latest attempt.
      setOutcome({
        ...next,
        created: next.created + (outcome?.created ?? 0),
        refused: [...(outcome?.refused ?? []), ...next.refused],
      });
      // Thrown after the outcome is stored, so the mutation fails but the partial result stays.
      if (next.error) throw next.error;
    },
    // `alsoWhenRefused`: refreshes the product lists even if the server refuses a batch, because earlier batches may
    // have been imported.
    meta: { changes: changedBy.product, alsoWhenRefused: true },
  });

  const sheet = reading.data;
  const left = outcome?.left ?? sheet?.rows.filter(isReady) ?? [];

  function reset() {
    reading.reset();
    setOutcome(null);
  }

  function read(file: File) {
    // Without this, the counts and remaining rows of the previous file would carry over to the new
    // one.
    reset();
    reading.mutate(file);
  }

  return {
    read,
    isReading: reading.isPending,
    readError: reading.error,
    sheet,
    left,
    /** Sends all valid rows, or after a failure only those that are left. */
    send: () => sending.mutate(left),
    progress,
    outcome,
    reset,
  };
}
