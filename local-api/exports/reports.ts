import type { Report } from './report.ts';
import { cashSessionsReport } from './reports/cashSessions.ts';
import { customersReport } from './reports/customers.ts';
import { fiadoReport } from './reports/fiado.ts';
import { financeEntriesReport } from './reports/financeEntries.ts';
import { productsReport } from './reports/products.ts';
import { salesReport } from './reports/sales.ts';
import { soldItemsReport } from './reports/soldItems.ts';
import { stockReport } from './reports/stock.ts';

/** What a shop can take along as a file, in the order in which it is offered. */
export const reports: readonly Report[] = [
  salesReport,
  soldItemsReport,
  productsReport,
  stockReport,
  customersReport,
  financeEntriesReport,
  cashSessionsReport,
  fiadoReport,
];
