import {
  addDays,
  type DayKey,
  daysBetween,
  faultOfPeriod,
  type PeriodQuery,
  periodRange,
  periodToQuery,
  todayInZone,
} from '@torvi/contracts';
import type { StoredStore } from '../stores/stores.ts';
import { refuse } from './refusal.ts';

/** A period of days that includes both its first and its last day. */
export interface Span {
  from: DayKey;
  to: DayKey;
}

/** Returns the last `count` days, including today. */
export function lastDays(count: number, timezone: string): Span {
  const to = todayInZone(timezone);
  return { from: addDays(to, 1 - count), to };
}

/**
 * Returns the period for which a report is requested. Refuses very long periods, which would make other requests wait.
 */
export function spanOf({ timezone }: StoredStore, { period, from, to }: PeriodQuery): Span {
  const asked = periodToQuery({ preset: period ?? '30d', from, to });
  const custom = asked.from && asked.to ? { from: asked.from, to: asked.to } : undefined;
  const range = periodRange(asked.period, timezone, Date.now(), custom);
  const span = { from: range.from, to: addDays(range.to, -1) };
  const fault = faultOfPeriod(span.from, span.to);
  if (fault) throw refuse.fields({ to: fault });
  return span;
}

/** Returns the period of the same length that ends on the day before `from`. */
export function spanBefore({ from, to }: Span): Span {
  const days = daysBetween(from, to) + 1;
  return { from: addDays(from, -days), to: addDays(from, -1) };
}
