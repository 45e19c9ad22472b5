import {
  addDays,
  addMonths,
  type ExportFormat,
  type exportQuerySchema,
  formatDateTime,
  formatDayMonthYear,
  type OutputOf,
  todayInZone,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { momentsOf } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { type Span, spanOf } from '../server/spanOf.ts';
import { currentStore } from '../stores/currentStore.ts';
import type { StoredStore } from '../stores/stores.ts';
import type { Report } from './report.ts';
import { storeNameForFile } from './storeNameForFile.ts';
import { writeCsv } from './writeCsv.ts';

type Query = OutputOf<typeof exportQuerySchema>;

const contentTypes: Record<ExportFormat, string> = {
  csv: 'text/csv; charset=utf-8',
  pdf: 'application/pdf',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
};

interface ReportFile {
  /** Name and period of the report: "Vendas, 01/03/2026 a 31/03/2026". */
  title: string;
  name: string;
  type: string;
  content: Buffer;
}

/** Creates a report as a file, without the columns that the user may not see. Other requests are answered meanwhile. */
export async function makeFile(call: Call<unknown, Query>, report: Report): Promise<ReportFile> {
  const { format } = call.query;
  const store = currentStore(call);
  const { timezone } = store;
  const today = todayInZone(timezone);
  const days = report.usesPeriod
    ? daysOf(store, call.query, report.looksAhead)
    : { from: today, to: today };
  const table = report.table(call, momentsOf(days, timezone), timezone);
  const when = [...new Set([days.from, days.to])];
  const dates = when.map(formatDayMonthYear).join(' a ');
  const notes = report.usesPeriod ? dates : `Situação em ${formatDateTime(Date.now(), timezone)}`;

  const write: Record<ExportFormat, () => Promise<Buffer>> = {
    csv: () => writeCsv(table),
    // The writers for XLSX and PDF are loaded only when needed, because their libraries would delay the server's start.
    xlsx: async () => (await import('./writeXlsx.ts')).writeXlsx(table, report.label),
    pdf: async () => {
      const heading = { title: report.label, owner: store.name, notes };
      return (await import('./writePdf.ts')).writePdf(table, heading);
    },
  };
  return {
    title: report.usesPeriod ? `${report.label}, ${dates}` : report.label,
    name: `${[report.fileName, storeNameForFile(store), ...when].join('-')}.${format}`,
    type: contentTypes[format],
    content: await write[format](),
  };
}

/** Length in months of "this month" and "this year". Only reports with `looksAhead` include the days after today. */
const monthsOf: Partial<Record<Query['period'], number>> = { this_month: 1, this_year: 12 };

function daysOf(store: StoredStore, query: Query, looksAhead = false): Span {
  const { period, from, to } = query;
  if (period === 'custom' && !(from && to)) {
    throw refuse.unprocessable('Escolha o primeiro e o último dia do relatório.');
  }
  const days = spanOf(store, query);
  const months = looksAhead && monthsOf[period];
  return months ? { ...days, to: addDays(addMonths(days.from, months), -1) } : days;
}
