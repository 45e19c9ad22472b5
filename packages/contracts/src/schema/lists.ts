import * as v from 'valibot';
import { allPeriods } from '../dates/periods.ts';
import { dayKeyField, queryInteger } from './pieces.ts';

/** Query parameters for paging, in every list query. Some lists replace `pageSize` to allow other sizes. */
export const pageQuery = {
  page: queryInteger(1, 100_000, 1),
  pageSize: queryInteger(1, 200, 30),
};

export const pageQuerySchema = v.object(pageQuery);

/** Query parameters for the period of reports and exports. The day `to` is included. */
export const periodQuery = {
  period: v.optional(v.picklist(allPeriods), '30d'),
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
};

export const periodQuerySchema = v.object(periodQuery);
export type PeriodQuery = v.InferInput<typeof periodQuerySchema>;
