import {
  type AuditEntry,
  type AuditSeverity,
  addDays,
  auditActionLabel,
  type DayKey,
  formatDayMonthYear,
  formatMoney,
  groupedBy,
  type Instant,
  localDayKey,
  type StatusTone,
} from '@torvi/contracts';
import { appName } from '#core/platform/settings.ts';

export const severityLooks: Record<
  AuditSeverity,
  { label: string; tone: StatusTone; dot?: string }
> = {
  info: { label: 'Informativo', tone: 'neutral' },
  notice: { label: 'Importante', tone: 'info', dot: 'bg-info' },
  warning: { label: 'Atenção', tone: 'warning', dot: 'bg-gold' },
  critical: { label: 'Crítico', tone: 'danger', dot: 'bg-danger' },
};

export function actorName({
  actorType,
  actorName: name,
  actorEmail,
}: Pick<AuditEntry, 'actorType' | 'actorName' | 'actorEmail'>): string {
  switch (actorType) {
    case 'admin':
      return `Suporte ${appName}${name ? ` (${name})` : ''}`;
    case 'system':
      return 'Sistema (automático)';
    case 'public':
      return 'Cliente pelo catálogo';
    case 'webhook':
      return 'Confirmação automática de pagamento';
    default:
      return name || actorEmail || 'Alguém da equipe';
  }
}

/** Returns the entry's summary. Undefined: the summary would only repeat the name of the action. */
export function summaryText({
  action,
  summary,
}: Pick<AuditEntry, 'action' | 'summary'>): string | undefined {
  const isGeneric =
    action.startsWith('settings.') && /^Configurações de \w+ alteradas$/.test(summary ?? '');
  if (!summary || isGeneric || summary === auditActionLabel(action)) return undefined;
  return summary;
}

/** Returns the amount of money that an entry is about. Undefined: it has none, or lists it under its changes. */
export function amountText({ metadata }: Pick<AuditEntry, 'metadata'>): string | undefined {
  const cents = metadata?.['amountCents'] ?? metadata?.['totalCents'];
  return typeof cents === 'number' ? formatMoney(cents) : undefined;
}

/** Groups log entries by day in the store's time zone. Days and entries keep the server's order. */
export function groupByDay(
  entries: readonly AuditEntry[],
  zone: string,
): { day: DayKey; entries: AuditEntry[] }[] {
  const days = groupedBy(entries, ({ occurredAt }) => localDayKey(occurredAt, zone));
  return Array.from(days, ([day, ofDay]) => ({ day, entries: ofDay }));
}

export function dayHeading(day: DayKey, zone: string, now: Instant = Date.now()): string {
  const today = localDayKey(now, zone);
  if (day === today) return 'Hoje';
  return day === addDays(today, -1) ? 'Ontem' : formatDayMonthYear(day);
}
