import { importProducts } from '../api/products.ts';
import type { ReadyRow } from './mapProductImportRows.ts';

/** The server takes 2,000 rows in one request; smaller ones say sooner how far it got. */
export const importBatchSize = 1_000;

/** A row of the spreadsheet that became no product. */
interface RefusedRow {
  line: number;
  name: string;
  reason: string;
}

export interface ImportOutcome {
  created: number;
  /** Rows that the server left out. */
  refused: RefusedRow[];
  /** Rows that were not registered because a request failed. */
  left: ReadyRow[];
  /** Why the import stopped. */
  error: Error | null;
}

/** Sends the rows one batch after another until all are there or one fails; it never fails itself. */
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
