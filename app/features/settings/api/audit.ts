import type { AuditEntry, AuditSeverity } from '@torvi/contracts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';

/** Filters sent to the server. An empty string doesn't filter. */
export interface AuditQuery {
  q: string;
  /** Prefix of the actions in one area, such as "order." for "Pedidos". */
  action: string;
  actorId: string;
  severity: AuditSeverity | '';
  /** Start of the period as an ISO timestamp, inclusive. */
  from: string;
}

/** Loads the activity log page by page, newest entries first. */
export const useActivityLog = (filters: AuditQuery) =>
  usePagedQuery<AuditEntry>({
    queryKey: ['audit', filters],
    path: '/audit',
    filters,
    pageSize: 30,
  });
