import * as v from 'valibot';
import { periodQuery } from '../schema/lists.ts';
import { choice, withDefault } from '../schema/pieces.ts';

const exportFormats = ['xlsx', 'pdf', 'csv'] as const;
export type ExportFormat = (typeof exportFormats)[number];

/** A report that can be taken along as a file. */
export interface ExportType {
  /** Its key in the address of the download. */
  type: string;
  label: string;
  description: string;
  /** The caller may have it. */
  allowed: boolean;
  /** Without a period, it tells how things stand today. */
  usesPeriod: boolean;
}

export const exportQuerySchema = v.object({
  ...periodQuery,
  format: withDefault(choice(exportFormats), 'xlsx'),
});
export type ExportQuery = v.InferInput<typeof exportQuerySchema>;
