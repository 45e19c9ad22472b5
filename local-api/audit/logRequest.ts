import {
  type AuditAction,
  formatOrderNumber,
  type ImpersonationInfo,
  joined,
} from '@torvi/contracts';
import { activeMember } from '../accounts/members.ts';
import { type StoredUser, users } from '../accounts/users.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import type { Endpoint } from '../server/endpoint.ts';
import { addEntry } from './auditLog.ts';
import { changedFields } from './changedFields.ts';
import { endpointActionOf } from './endpointActions.ts';
import { withNames } from './withNames.ts';

/** Fields whose changes are always logged, even if the request didn't contain them. */
const resulting = [
  'allowSupportAccess',
  'balanceCents',
  'isActive',
  'isFeatured',
  'permissions',
  'role',
  'stock',
];

/**
 * Carries out a request and logs who made it, for which record, and which fields changed. The record is the one in the
 * URL, or else the response.
 */
export function logged(call: Call, { method, path }: Endpoint, act: () => unknown): unknown {
  const action = endpointActionOf(`${method} ${path}`);
  if (!action) return act();
  // Must be read before the request is carried out, because the request may end the session or open another store.
  const author = authorOf(call);
  const answer = act();
  if (!author) return answer;

  const { records, before } = call.subject ?? {};
  const after = before && records?.get(call.db, before.id);
  const sent = call.body ?? {};
  const fields = new Set([...Object.keys(sent), ...resulting]);
  const changes = before && after ? changedFields(before, after, fields) : null;
  addEntry(call.db, {
    ...author,
    action: call.auditAction ?? (typeof action === 'function' ? action(changes) : action),
    summary: nameOf(call.db, after ?? before ?? answer),
    changes: changes && withNames(call.db, changes),
    metadata: detailsOf(sent),
  });
  return answer;
}

interface Details {
  /** Record that the action concerns. */
  of?: object;
  metadata?: Record<string, unknown>;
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
  { of, metadata = {}, by, actor }: Details = {},
) {
  const author = by ? authorFrom(call, by) : authorOf(call, actor);
  if (author) addEntry(call.db, { ...author, action, summary: nameOf(call.db, of), metadata });
}

/** Logs something that happened to an order automatically, without a user. */
export function logSystemAction(
  db: Db,
  action: AuditAction,
  order: { companyId: string },
  metadata: Record<string, unknown> = {},
) {
  const { companyId } = order;
  addEntry(db, { companyId, actorType: 'system', action, summary: nameOf(db, order), metadata });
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

/**
 * Returns the name under which users know a record: an order's number and customer, or else its name, label, person,
 * e-mail or code.
 */
export function nameOf(db: Db, record: unknown): string | null {
  if (typeof record !== 'object' || record === null) return null;
  const { number, customerName, name, label, userId, email, code } = record as Record<
    string,
    unknown
  >;
  if (typeof number === 'number') {
    const buyer = typeof customerName === 'string' && customerName;
    return joined(' · ', [formatOrderNumber(number), buyer]);
  }
  const person = typeof userId === 'string' ? users.get(db, userId)?.name : undefined;
  const names = [name, label, person, email, code].filter((each) => typeof each === 'string');
  return names.find((each) => each !== '') ?? null;
}

/** Returns the amount and the reason from the request, if it has them. */
function detailsOf(sent: object): Record<string, unknown> {
  const details = Object.entries(sent).filter(([name]) => ['amountCents', 'reason'].includes(name));
  return Object.fromEntries(details);
}
