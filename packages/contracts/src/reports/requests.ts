import * as v from 'valibot';
import { periodQuery } from '../schema/lists.ts';
import { choice, queryInteger, withDefault } from '../schema/pieces.ts';
import { reportGranularities } from './records.ts';

export const salesReportQuerySchema = v.object({
  ...periodQuery,
  granularity: withDefault(choice(['auto', ...reportGranularities]), 'auto'),
});

export const customersReportQuerySchema = v.object({
  ...periodQuery,
  metric: withDefault(choice(['revenue', 'orders']), 'revenue'),
  limit: queryInteger(1, 500, 200),
});

export const productsReportQuerySchema = v.object({
  ...periodQuery,
  sort: withDefault(choice(['revenue', 'quantity']), 'revenue'),
  limit: queryInteger(1, 500, 20),
});
