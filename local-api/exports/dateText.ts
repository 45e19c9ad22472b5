import { formatDayMonthYear } from '@torvi/contracts';
import type { CellKind } from './report.ts';

/** "05/03/2026", of a moment also "14:07". */
export function dateText(date: Date, kind: CellKind): string {
  const written = date.toISOString();
  const day = formatDayMonthYear(written);
  return kind === 'moment' ? `${day} ${written.slice(11, 16)}` : day;
}
