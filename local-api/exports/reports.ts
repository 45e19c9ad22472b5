import type { Report } from './report.ts';
import { cashSessionsReport } from './reports/cashSessions.ts';
import { customersReport } from './reports/customers.ts';
import { fiadoReport } from './reports/fiado.ts';
import { financeEntriesReport } from './reports/financeEntries.ts';
import { productsReport } from './reports/products.ts';
import { salesReport } from './reports/sales.ts';
import { soldItemsReport } from './reports/soldItems.ts';
import { stockReport } from './reports/stock.ts';

/** All reports that users can export, in the order in which the app lists them. */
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
