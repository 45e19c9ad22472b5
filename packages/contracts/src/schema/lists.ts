import * as v from 'valibot';
import { allPeriods } from '../dates/periods.ts';
import { dayKeyField, queryInteger } from './pieces.ts';

/** The page fields of every list query. A list with other page sizes gives its own `pageSize`. */
export const pageQuery = {
  page: queryInteger(1, 100_000, 1),
  pageSize: queryInteger(1, 200, 30),
};

export const pageQuerySchema = v.object(pageQuery);

/** The period fields of reports and exports. `to` is the last day, included. */
export const periodQuery = {
  period: v.optional(v.picklist(allPeriods), '30d'),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
};

export const periodQuerySchema = v.object(periodQuery);
export type PeriodQuery = v.InferInput<typeof periodQuerySchema>;
