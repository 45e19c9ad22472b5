/** Kinds of actors: a member of the store, Torvi's support, the app itself, a customer, a payment provider. */
const auditActorTypes = ['user', 'admin', 'system', 'public', 'webhook'] as const;
type AuditActorType = (typeof auditActorTypes)[number];

export const auditSeverities = ['info', 'notice', 'warning', 'critical'] as const;
export type AuditSeverity = (typeof auditSeverities)[number];

/** Placeholder that the log stores instead of a password or another secret. */
export const withheldValue = '[redacted]';

export type AuditChanges = Record<string, { from?: unknown; to?: unknown }>;

/** Record of one action in a store. Users can't change or delete it. */
export interface AuditEntry {
  id: string;
  /** Area and action, such as `sale.completed`. */
  action: string;
  summary: string | null;
  actorType: AuditActorType;
  actorName: string | null;
  actorEmail: string | null;
  occurredAt: string;
  severity: AuditSeverity;
  /** Name of the support agent who acted in the store. Null: the action wasn't by a support agent. */
  impersonatorId: string | null;
  changes: AuditChanges | null;
  metadata: Record<string, unknown> | null;
  ip: string | null;
  userAgent: string | null;
  requestId: string | null;
  /** True if the stored hash still matches the entry. False: the entry was changed in the database. */
  sealed: boolean;
}
