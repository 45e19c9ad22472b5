import { auditQuerySchema, type PermissionKey } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { auditEntry, auditLog } from './auditLog.ts';
import { detailsPermissions } from './detailsPermission.ts';

export const auditEndpoints = [
  endpoint('GET /audit', { access: 'audit.view', query: auditQuerySchema }, (call) => {
    const { q, action, actorId, severity, from, ...page } = call.query;
    const can = (permission: PermissionKey) => call.can(permission);
    const asked = {
      companyId: call.storeId,
      actorId: actorId || undefined,
      severity,
      occurredAt: from ? { from: new Date(from).toISOString() } : undefined,
      // Finds all actions that begin with this text: \u{10ffff} is the last character in sort order.
      action: action ? { from: action, before: `${action}\u{10ffff}` } : undefined,
      words: q ? { has: q } : undefined,
      // A search must not find entries by names that the user may not see.
      anyOf: q
        ? [{ detailsPermission: null }, { detailsPermission: detailsPermissions.filter(can) }]
        : undefined,
    };
    // Entries with the same time are sorted in the order in which they were written, the latest first.
    const order = ['-occurredAt', '-position'] as const;
    return auditLog.page(call.db, asked, { ...page, order }, (entry) => auditEntry(entry, can));
  }),
];
