import { auditQuerySchema, type PermissionKey } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { auditEntry, auditLog } from './auditLog.ts';
import { detailsPermissions } from './detailsPermission.ts';

export const auditEndpoints = [
  endpoint('GET /audit', { access: 'audit.view', query: auditQuerySchema }, (call) => {
    const { q: typed = '', action, actorId, severity, from, ...page } = call.query;
    const can = (permission: PermissionKey) => call.can(permission);
    const asked = {
      companyId: call.storeId,
      actorId: actorId || undefined,
      ...(can('finance.view') ? { severity } : { usualSeverity: severity }),
      occurredAt: from ? { from: new Date(from).toISOString() } : undefined,
      // Finds all actions that begin with this text: \u{10ffff} is the last character in sort order.
      action: action ? { from: action, before: `${action}\u{10ffff}` } : undefined,
      // A search must not find entries by names that the user may not see.
      anyOf: typed
        ? [{ detailsPermission: null }, { detailsPermission: detailsPermissions.filter(can) }]
        : undefined,
    };
    // Entries with the same time are sorted in the order in which they were written, the latest first.
    const order = ['-occurredAt', '-position'] as const;
    const exact = { words: { has: typed } };
    const search = { typed, exact, among: [asked] };
    return auditLog.search(call.db, search, (found) =>
      auditLog.page(call.db, [asked, found], { ...page, order }, (entry) => auditEntry(entry, can)),
    );
  }),
];
