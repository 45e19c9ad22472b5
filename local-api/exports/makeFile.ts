import {
  addDays,
  addMonths,
  type DayRange,
  type ExportFormat,
  type exportQuerySchema,
  formatDateTime,
  formatDayMonthYear,
  type OutputOf,
  periodRange,
  startOfDayInZone,
  todayInZone,
} from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { openStore } from '../stores/openStore.ts';
import type { Report } from './report.ts';
import { writeCsv } from './writeCsv.ts';

type Query = OutputOf<typeof exportQuerySchema>;

const contentTypes: Record<ExportFormat, string> = {
  csv: 'text/csv; charset=utf-8',
  pdf: 'application/pdf',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
};

interface ReportFile {
  /** What it is about: "Vendas, 01/03/2026 a 31/03/2026". */
  title: string;
  name: string;
  type: string;
  content: Buffer;
}

/** Reads and writes a report as its caller may see it. Others are answered meanwhile. */
export async function makeFile(call: Call<unknown, Query>, report: Report): Promise<ReportFile> {
  const { format } = call.query;
  const store = openStore(call);
  const { timezone } = store;
  const days = report.usesPeriod ? daysOf(call.query, timezone, report.looksAhead) : undefined;
  const today = todayInZone(timezone);
  const [first, last] = days ? [days.from, addDays(days.to, -1)] : [today, today];

  const momentOf = (day: string) => new Date(startOfDayInZone(day, timezone)).toISOString();
  const period = { from: momentOf(first), before: momentOf(addDays(last, 1)) };
  const table = report.table(call, period, timezone);
  const when = [...new Set([first, last])];
  const dates = when.map(formatDayMonthYear).join(' a ');
  const notes = days ? dates : `Situação de ${formatDateTime(Date.now(), timezone)}`;

  const write: Record<ExportFormat, () => Promise<Buffer>> = {
    csv: () => writeCsv(table),
    // Their libraries take a moment to load, which the server's start need not wait for.
    xlsx: async () => (await import('./writeXlsx.ts')).writeXlsx(table, report.label),
    pdf: async () => {
      const heading = { title: report.label, owner: store.name, notes };
      return (await import('./writePdf.ts')).writePdf(table, heading);
    },
  };
  return {
    title: days ? `${report.label}, ${dates}` : report.label,
    name: `${[report.fileName, ...when].join('-')}.${format}`,
    type: contentTypes[format],
    content: await write[format](),
  };
}

/** The periods that end with today in most reports, though there is more of them to come. */
const monthsOf: Partial<Record<Query['period'], number>> = { this_month: 1, this_year: 12 };

function daysOf({ period, from, to }: Query, timezone: string, looksAhead = false): DayRange {
  if (period !== 'custom') {
    const days = periodRange(period, timezone);
    const months = looksAhead && monthsOf[period];
    return months ? { from: days.from, to: addMonths(days.from, months) } : days;
  }
  if (!from || !to) throw refuse.unprocessable('Escolha o primeiro e o último dia do relatório.');
  if (from > to) throw refuse.fields({ to: 'A data final vem antes da inicial.' });
  return periodRange(period, timezone, Date.now(), { from, to });
}
