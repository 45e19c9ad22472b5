import type { AuditEntry, AuditSeverity } from '@torvi/contracts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

/** Empty texts ask for everything. */
export interface AuditQuery {
  q: string;
  /** The beginning of the actions wanted, as in `auditAreas`. */
  action: string;
  actorId: string;
  severity: AuditSeverity | '';
  /** The first moment, included. */
  from: string;
}

/** The newest first. */
export const useActivityLog = (filters: AuditQuery) =>
  usePagedQuery<AuditEntry>({
    queryKey: ['audit', filters],
    path: '/audit',
    filters,
    pageSize: 30,
  });
