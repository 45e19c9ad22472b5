/*
 * Valibot schemas that turn the query parameters of the sales, customer, product and stock reports
 * into typed values and limit how many rows a caller can ask for.
 */
import * as v from 'valibot';
import { coverageParams } from '../products/coverageReport.ts';
import { periodQuery } from '../schema/lists.ts';
import { choice, queryInteger, withDefault } from '../schema/pieces.ts';
import { abcClasses, reportGranularities, stockWindows } from './records.ts';

export const salesReportQuerySchema = v.object({
  ...periodQuery,
  granularity: withDefault(choice(['auto', ...reportGranularities]), 'auto'),
});

export const customersReportQuerySchema = v.object({
  ...periodQuery,
  metric: withDefault(choice(['revenue', 'orders']), 'revenue'),
  abcClass: v.optional(choice(abcClasses)),
  limit: queryInteger(1, 500, 200),
});

export const productsReportQuerySchema = v.object({
  ...periodQuery,
  sort: withDefault(choice(['revenue', 'quantity']), 'revenue'),
  limit: queryInteger(1, 500, 20),
});

/**
 * `days` is matched as text before it becomes a number. Its default must be text too, because
 * valibot passes it through the same pipe: '60' becomes 60.
 */
export const stockInsightsQuerySchema = v.object({
  ...coverageParams,
  days: v.optional(
    v.pipe(v.picklist(stockWindows, 'Escolha 30, 60 ou 90 dias'), v.transform(Number)),
    '60',
  ),
  limit: queryInteger(1, 500, 100),
});
