import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { type ImportOutcome, importInBatches } from './importInBatches.ts';
import { isReady } from './mapProductImportRows.ts';
import { readImportFile } from './readImportFile.ts';

interface ImportProgress {
  done: number;
  total: number;
}

/** One spreadsheet on its way from the file to the shop. */
export function useProductImport() {
  const cache = useQueryClient();
  const reading = useMutation({ mutationFn: readImportFile, meta: { silent: true } });
  const [progress, setProgress] = useState<ImportProgress | null>(null);
  const [outcome, setOutcome] = useState<ImportOutcome | null>(null);

  const sheet = reading.data;
  const left = outcome?.left ?? sheet?.rows.filter(isReady) ?? [];

  function reset() {
    reading.reset();
    setOutcome(null);
  }

  function read(file: File) {
    reset();
    reading.mutate(file);
  }

  /** Sends what is left: everything at first, and after a failure the rows that it held up. */
  async function send() {
    const total = left.length;
    setProgress({ done: 0, total });
    const next = await importInBatches(left, (done) => setProgress({ done, total }));
    setProgress(null);
    setOutcome({
      ...next,
      created: next.created + (outcome?.created ?? 0),
      refused: [...(outcome?.refused ?? []), ...next.refused],
    });
    const failure = next.created > 0 ? undefined : next.error;
    refreshAfterWrite(cache, changedBy.product, { failure });
  }

  return {
    read,
    isReading: reading.isPending,
    readError: reading.error,
    sheet,
    left,
    send,
    progress,
    outcome,
    reset,
  };
}
