import { formatDayMonthYear } from '@torvi/contracts';
import type { CellKind } from './report.ts';

/** Formats a date as "05/03/2026". For the kind `moment`, adds the time: "05/03/2026 14:07". */
export function dateText(date: Date, kind: CellKind): string {
  const written = date.toISOString();
  const day = formatDayMonthYear(written);
  return kind === 'moment' ? `${day} ${written.slice(11, 16)}` : day;
}
