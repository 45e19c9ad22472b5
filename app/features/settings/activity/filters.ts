import {
  type AuditSeverity,
  addDays,
  type DayKey,
  PERIOD_LABELS,
  startOfDayInZone,
} from '@torvi/contracts';

export const activityPeriods = {
  today: { label: PERIOD_LABELS.today, days: 1 },
  '7d': { label: PERIOD_LABELS['7d'], days: 7 },
  '30d': { label: PERIOD_LABELS['30d'], days: 30 },
  '90d': { label: PERIOD_LABELS['90d'], days: 90 },
  all: { label: 'Todo o período', days: undefined },
};

type ActivityPeriod = keyof typeof activityPeriods;

/** Filters of the activity log. An empty string doesn't filter. */
export interface ActivityFilters {
  /** Prefix of the actions in one area, such as "order." for "Pedidos". */
  action: string;
  actorId: string;
  period: ActivityPeriod;
  severity: AuditSeverity | '';
}

export const usualFilters: ActivityFilters = {
  action: '',
  actorId: '',
  period: '30d',
  severity: '',
};

export const countFilters = ({ action, actorId, period, severity }: ActivityFilters) =>
  [action, actorId, severity, period !== usualFilters.period].filter(Boolean).length;

/** Returns the start of the period as an ISO timestamp. Empty: the period has no start. */
export function startOfPeriod(period: ActivityPeriod, today: DayKey, zone: string): string {
  const { days } = activityPeriods[period];
  if (days === undefined) return '';
  return new Date(startOfDayInZone(addDays(today, 1 - days), zone)).toISOString();
}
