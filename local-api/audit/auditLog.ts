import { createHash } from 'node:crypto';
import { type AuditAction, type AuditEntry, auditActionLabel } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { searchText } from '../database/where.ts';
import { severityOf } from './severityOf.ts';

interface StoredEntry extends Omit<AuditEntry, 'sealed'> {
  companyId: string;
  /** Counts the entries of the store. */
  number: number;
  /** The user who acted, for those who look for one person's deeds. */
  actorId: string | null;
  /** Covers the entry and the seal before it: none can be changed or taken out unseen. */
  seal: string;
  previousSeal: string;
}

export const auditLog = new Collection('audit_log', {
  columns: (entry: StoredEntry) => ({
    companyId: entry.companyId,
    occurredAt: entry.occurredAt,
    actorId: entry.actorId,
    severity: entry.severity,
    action: entry.action,
    words: searchText(
      entry.actorName,
      entry.actorEmail,
      auditActionLabel(entry.action),
      entry.summary,
      reasonOf(entry),
    ),
  }),
  indexes: [['companyId'], ['companyId', 'occurredAt', 'actorId', 'severity', 'action', 'words']],
  // Rights are also defended after the end of a shop.
  outlivesStore: true,
});

/** Returns the reason that was given for the deed, such as "Furto" for a smaller stock. */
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

/** Writes down what was done in a store. Requests do it through `deeds`. */
export function addEntry(db: Db, entry: NewEntry) {
  const { companyId, action, actorType } = entry;
  const last = auditLog.first(db, { companyId }, { order: '-position' });
  const number = (last?.number ?? 0) + 1;
  const content = {
    ...blank,
    occurredAt: new Date().toISOString(),
    // A shop must not find out who reported it, not even by comparing devices.
    ...(action === 'store.reported' ? { companyId, action, actorType } : entry),
    severity: severityOf(action),
    id: `${companyId}/${number}`,
    number,
    previousSeal: last?.seal ?? '',
  };
  auditLog.put(db, { ...content, seal: sealOf(content) });
}

/** An entry as the log shows it. */
export function auditEntry({ seal, ...content }: StoredEntry): AuditEntry {
  const { companyId, number, actorId, previousSeal, ...entry } = content;
  return { ...entry, id: String(number), sealed: sealOf(content) === seal };
}

function sealOf(content: Omit<StoredEntry, 'seal'>): string {
  const parts = Object.entries(content).sort(([a], [b]) => (a < b ? -1 : 1));
  return createHash('sha256').update(JSON.stringify(parts)).digest('base64url');
}
