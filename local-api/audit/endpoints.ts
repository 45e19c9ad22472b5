import { auditQuerySchema } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { auditEntry, auditLog } from './auditLog.ts';

export const auditEndpoints = [
  endpoint('GET /audit', { access: 'audit.view', query: auditQuerySchema }, (call) => {
    const { q, action, actorId, severity, from, ...page } = call.query;
    const asked = {
      companyId: call.storeId,
      actorId: actorId || undefined,
      severity,
      occurredAt: from ? { from: new Date(from).toISOString() } : undefined,
      // Whatever begins like this comes before the last character there is.
      action: action ? { from: action, before: `${action}\u{10ffff}` } : undefined,
      words: q ? { has: q } : undefined,
    };
    // What happened in the same moment comes in its order too.
    const order = ['-occurredAt', '-position'] as const;
    return auditLog.page(call.db, asked, { ...page, order }, auditEntry);
  }),
];
