import type { AuditAction, ImpersonationInfo } from '@torvi/contracts';
import { activeMember } from '../accounts/members.ts';
import type { StoredUser } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import type { Endpoint } from '../server/endpoint.ts';
import { addEntry } from './auditLog.ts';
import { type Act, describeAct } from './describeAct.ts';
import { endpointActionOf } from './endpointActions.ts';

/**
 * Carries out a request and logs who made it, for which record and amount, and which fields changed. The record is
 * `call.auditRecord`, the one in the URL, or the response.
 */
export function logged(call: Call, { method, path }: Endpoint, act: () => unknown): unknown {
  const action = endpointActionOf(`${method} ${path}`);
  if (!action) return act();
  // Must be read before the request is carried out, because the request may end the session or open another store.
  const author = authorOf(call);
  const response = act();
  if (!author) return response;

  const { records, before } = call.subject ?? {};
  const after = call.auditRecord ?? (before && records?.get(call.db, before.id));
  const body = { ...(call.body ?? {}) };
  const sent = method === 'POST' ? withoutLists(body) : body;
  const told = describeAct(call.db, { before, after, sent, response, facts: call.auditFacts });
  addEntry(call.db, {
    ...author,
    ...told,
    action: call.auditAction ?? (typeof action === 'function' ? action(told.changes) : action),
  });
  return response;
}

/**
 * Removes lists from the body of a POST request: they say what to do with some records, such as returned pieces, and
 * aren't fields to compare.
 */
function withoutLists(body: object): Record<string, unknown> {
  const fields = Object.entries(body).filter(([, value]) => !Array.isArray(value));
  return Object.fromEntries(fields);
}

interface Details extends Pick<Act, 'before' | 'sent'> {
  /** Record that the action concerns, as it is after the action. */
  of?: object | undefined;
  facts?: Record<string, unknown>;
  /** User and store of the action. Absent: those of the request's session. */
  by?: Doer;
  /** User who acted offline before the request, in the request's store. Absent: the user of the request. */
  actor?: StoredUser;
}

interface Doer {
  user: StoredUser;
  companyId: string | null;
  impersonation?: ImpersonationInfo | null;
}

/** Logs an action that `endpointActions` can't describe. */
export function log(
  call: Call,
  action: AuditAction,
  { of: after, before, sent, facts, by, actor }: Details = {},
) {
  const author = by ? authorFrom(call, by) : authorOf(call, actor);
  if (!author) return;
  addEntry(call.db, { ...author, ...describeAct(call.db, { before, after, sent, facts }), action });
}

/** Logs something that happened to a record automatically, without a user. */
export function logSystemAction(
  db: Db,
  action: AuditAction,
  record: { companyId: string },
  facts: Record<string, unknown> = {},
) {
  const { companyId } = record;
  const told = describeAct(db, { after: record, facts });
  addEntry(db, { ...told, companyId, actorType: 'system', action });
}

function authorOf(call: Call, actor?: StoredUser) {
  return call.isSignedIn
    ? authorFrom(call, { ...call.session, companyId: call.companyId, user: call.user }, actor)
    : undefined;
}

/**
 * Returns the log's fields about the user who acted. Undefined: no store is open, or the user isn't an active member of
 * it. Nothing is logged then, because a store must not learn what its former members do. `actor`: user to name instead
 * of the one who made the request.
 */
function authorFrom(
  { db, client, requestId }: Call,
  { user, companyId, impersonation }: Doer,
  actor = user,
) {
  if (companyId === null || !activeMember(db, user.id, companyId)) return undefined;
  const { ip, userAgent } = client;
  const place = { companyId, ip, userAgent, requestId };
  if (impersonation) {
    const { adminName } = impersonation;
    return {
      ...place,
      actorType: 'admin',
      actorName: adminName,
      impersonatorId: adminName,
    } as const;
  }
  const { id: actorId, name: actorName, email: actorEmail } = actor;
  return { ...place, actorType: 'user', actorId, actorName, actorEmail } as const;
}
