import { createHash } from 'node:crypto';
import {
  type AuditAction,
  type AuditEntry,
  auditActionLabel,
  type PermissionKey,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';
import { detailsPermissionOf, visibleChanges, visibleDetails } from './detailsPermission.ts';
import { severityOf } from './severityOf.ts';

interface StoredEntry extends Omit<AuditEntry, 'sealed'> {
  companyId: string;
  /** Number of the entry within its store, starting at 1. */
  number: number;
  /** User who acted, for filtering the log by person. Null: support staff, a customer or the system. */
  actorId: string | null;
  /**
   * Permission without which a member only sees who did what, but neither record nor amounts. Null: none is needed.
   * Absent: the entry is from an older version, which didn't log names and amounts of such records.
   */
  detailsPermission?: PermissionKey | null;
  /** Hash of this entry and the previous entry's seal, so that changed or removed entries can be detected. */
  seal: string;
  previousSeal: string;
}

export const auditLog = new Collection('audit_log', {
  columns: (entry: StoredEntry) => ({
    companyId: entry.companyId,
    occurredAt: entry.occurredAt,
    actorId: entry.actorId,
    severity: entry.severity,
    usualSeverity: severityOf(entry.action),
    action: entry.action,
    detailsPermission: entry.detailsPermission ?? null,
    words: searchText(entry.actorName, entry.actorEmail, ...detailsOf(entry)),
    similarText: similarText(entry.actorName, ...detailsOf(entry)),
  }),
  indexes: [
    ['companyId'],
    [
      'companyId',
      'occurredAt',
      'actorId',
      'severity',
      'usualSeverity',
      'action',
      'detailsPermission',
      'words',
    ],
    ['companyId', 'similarText'],
  ],
  // The log is kept after a store is deleted, because it may be needed as evidence.
  outlivesStore: true,
});

const detailsOf = (entry: StoredEntry) => [
  auditActionLabel(entry.action),
  entry.summary,
  reasonOf(entry),
];

/** Returns the reason that the user gave for the action, such as "Furto" for a reduced stock. */
function reasonOf({ metadata }: StoredEntry): string | null {
  const reason = metadata?.['reason'];
  return typeof reason === 'string' ? reason : null;
}

const blank = {
  actorId: null,
  actorName: null,
  actorEmail: null,
  impersonatorId: null,
  summary: null,
  changes: null,
  metadata: null,
  ip: null,
  userAgent: null,
  requestId: null,
};

export type NewEntry = Partial<Pick<StoredEntry, keyof typeof blank | 'occurredAt'>> &
  Pick<StoredEntry, 'companyId' | 'actorType'> & { action: AuditAction };

/** Adds an entry to a store's log. Requests are logged automatically, as `endpointActions` defines. */
export function addEntry(db: Db, entry: NewEntry) {
  const { companyId, action, actorType } = entry;
  const last = auditLog.first(db, { companyId }, { order: '-position' });
  const number = (last?.number ?? 0) + 1;
  const content = {
    ...blank,
    occurredAt: new Date().toISOString(),
    // Reports are logged without user, device and IP address, so that a store can't find out who reported it.
    ...(action === 'store.reported' ? { companyId, action, actorType } : entry),
    severity: severityOf(action, entry.metadata),
    detailsPermission: detailsPermissionOf(action),
    id: `${companyId}/${number}`,
    number,
    previousSeal: last?.seal ?? '',
  };
  auditLog.put(db, { ...content, seal: sealOf(content) });
}

/**
 * Returns an entry as the log shows it to a member with the permissions of `can`. `sealed` is false if the entry was
 * changed after it was written.
 */
export function auditEntry(
  { seal, ...content }: StoredEntry,
  can: (permission: PermissionKey) => boolean,
): AuditEntry {
  const { companyId, number, actorId, previousSeal, detailsPermission, ...entry } = content;
  const isHidden = detailsPermission && !can(detailsPermission);
  return {
    ...entry,
    changes: visibleChanges(entry.changes, can),
    metadata: visibleDetails(entry.metadata, can),
    ...(isHidden && { summary: null, changes: null, metadata: null }),
    // The importance of a closed drawer tells whether cash was missing.
    severity: can('finance.view') ? entry.severity : severityOf(entry.action),
    id: String(number),
    sealed: sealOf(content) === seal,
  };
}

function sealOf(content: Omit<StoredEntry, 'seal'>): string {
  const parts = Object.entries(content).sort(([a], [b]) => (a < b ? -1 : 1));
  return createHash('sha256').update(JSON.stringify(parts)).digest('base64url');
}
