import * as v from 'valibot';
import { periodQuery } from '../schema/lists.ts';
import { choice, withDefault } from '../schema/pieces.ts';

const exportFormats = ['xlsx', 'pdf', 'csv'] as const;
export type ExportFormat = (typeof exportFormats)[number];

/** Report that users can download as a file. */
export interface ExportType {
  /** Key of the report in the download URL. */
  type: string;
  label: string;
  description: string;
  allowed: boolean;
  /** False: the report shows the current state and ignores the period. */
  usesPeriod: boolean;
}

export const exportQuerySchema = v.object({
  ...periodQuery,
  format: withDefault(choice(exportFormats), 'xlsx'),
});
export type ExportQuery = v.InferInput<typeof exportQuerySchema>;
