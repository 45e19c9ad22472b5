import { importProducts } from '../api/products.ts';
import type { ReadyRow } from './mapProductImportRows.ts';

/** Number of rows in one request. The server accepts 2,000, but smaller requests show progress more often. */
export const importBatchSize = 1_000;

/** Row of the spreadsheet that didn't become a product. */
interface RefusedRow {
  line: number;
  name: string;
  reason: string;
}

export interface ImportOutcome {
  created: number;
  /** Rows that the server has skipped, with its reasons. */
  refused: RefusedRow[];
  /** Rows that weren't imported because a request failed. */
  left: ReadyRow[];
  /** Failure that stopped the import. Null: all rows were sent. */
  error: Error | null;
}

/** Sends the rows in batches until all are sent or a request fails. Never throws: the failure is part of the result. */
export async function importInBatches(
  rows: readonly ReadyRow[],
  onProgress: (rowsDone: number) => void,
): Promise<ImportOutcome> {
  const outcome: ImportOutcome = { created: 0, refused: [], left: [], error: null };

  for (let start = 0; start < rows.length; start += importBatchSize) {
    const batch = rows.slice(start, start + importBatchSize);
    try {
      const { created, skipped } = await importProducts(
        batch.map(({ line, errors, repeats, ...product }) => product),
      );
      outcome.created += created;
      for (const { row, reason } of skipped) {
        const { line, name } = batch[row] ?? { line: 0, name: '' };
        outcome.refused.push({ line, name, reason });
      }
    } catch (failure) {
      const error = failure instanceof Error ? failure : new Error(String(failure));
      return { ...outcome, left: rows.slice(start), error };
    }
    onProgress(start + batch.length);
  }
  return outcome;
}
