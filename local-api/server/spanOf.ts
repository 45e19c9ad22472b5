import {
  addDays,
  type DayKey,
  type PeriodQuery,
  periodRange,
  periodToQuery,
} from '@torvi/contracts';
import type { StoredStore } from '../stores/stores.ts';

/** The days that a report is asked for, both included. */
export function spanOf(
  { timezone }: StoredStore,
  { period, from, to }: PeriodQuery,
): { from: DayKey; to: DayKey } {
  const asked = periodToQuery({ preset: period ?? '30d', from, to });
  const custom = asked.from && asked.to ? { from: asked.from, to: asked.to } : undefined;
  const range = periodRange(asked.period, timezone, Date.now(), custom);
  return { from: range.from, to: addDays(range.to, -1) };
}
