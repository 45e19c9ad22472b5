/** Who acted: someone of the team, our support, the app by itself, a customer, or a payment provider. */
const auditActorTypes = ['user', 'admin', 'system', 'public', 'webhook'] as const;
type AuditActorType = (typeof auditActorTypes)[number];

export const auditSeverities = ['info', 'notice', 'warning', 'critical'] as const;
export type AuditSeverity = (typeof auditSeverities)[number];

/** What stands in the log for a value that must not be read there. */
export const withheldValue = '[redacted]';

/** The changed fields in the shape of the record, each with its old and new value. */
export type AuditChanges = Record<string, { from?: unknown; to?: unknown }>;

/** One thing that was done in a store. Nobody can change or remove it. */
export interface AuditEntry {
  id: string;
  /** Area and deed: `sale.completed`. */
  action: string;
  summary: string | null;
  actorType: AuditActorType;
  actorName: string | null;
  actorEmail: string | null;
  occurredAt: string;
  severity: AuditSeverity;
  /** Set when our support acted as the store allowed it to. */
  impersonatorId: string | null;
  changes: AuditChanges | null;
  metadata: Record<string, unknown> | null;
  ip: string | null;
  userAgent: string | null;
  requestId: string | null;
  /** A later change of the entry would show. */
  sealed: boolean;
}
