import { formatDayMonthYear } from '@torvi/contracts';
import type { CellKind } from './report.ts';

/** Formats a date: "05/03/2026", or "05/03/2026 14:07" for a moment. */
export function dateText(date: Date, kind: CellKind): string {
  const written = date.toISOString();
  const day = formatDayMonthYear(written);
  return kind === 'moment' ? `${day} ${written.slice(11, 16)}` : day;
}
