import type { ClientType, ImpersonationInfo } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { type Db, isDiskFull } from '../database/database.ts';
import { noteAccess } from './members.ts';
import { hashToken, newToken } from './passwords.ts';

export interface Client {
  type: ClientType;
  userAgent: string;
  ip: string;
  /**
   * Token from the device cookie, by which a browser is recognized at later sign-ins. Absent: nobody has signed in with
   * this browser yet.
   */
  device?: string | undefined;
}

/** A user's sign-in on one device. */
export interface StoredSession {
  /** Hash of the session token. */
  id: string;
  userId: string;
  /** Store that is open on this device. Null: none. */
  companyId: string | null;
  clientType: ClientType;
  deviceName: string | null;
  userAgent: string;
  ip: string;
  createdAt: string;
  lastSeenAt: string;
  /**
   * Time until which sensitive actions don't ask for the password again. Null: the next sensitive action asks for it.
   */
  confirmedUntil: string | null;
  impersonation: ImpersonationInfo | null;
}

const lifetimeMs = 30 * 24 * 60 * 60 * 1000;

export const sessions = new Collection('sessions', {
  columns: (session: StoredSession) => ({ userId: session.userId, endsAt: endsAtOf(session) }),
  indexes: [['userId'], ['endsAt']],
});

const seenEveryMs = 60_000;

export interface NewSession {
  userId: string;
  companyId: string | null;
  deviceName?: string | null;
  impersonation?: ImpersonationInfo | null;
}

/** Saves a new session and returns its token, of which only the hash is stored. */
export function openSession(db: Db, client: Client, session: NewSession): string {
  const token = newToken();
  const now = new Date().toISOString();
  sessions.put(db, {
    id: hashToken(token),
    userId: session.userId,
    companyId: session.companyId,
    clientType: client.type,
    deviceName: session.deviceName ?? null,
    userAgent: client.userAgent,
    ip: client.ip,
    createdAt: now,
    lastSeenAt: now,
    confirmedUntil: null,
    impersonation: session.impersonation ?? null,
  });
  if (!session.impersonation) noteAccess(db, session.userId, session.companyId, now);
  return token;
}

export function sessionWithToken(
  db: Db,
  token: string | null,
  client: Client,
): StoredSession | undefined {
  const session = token && sessions.get(db, hashToken(token));
  if (!session || !isRunning(session)) return undefined;

  if (Date.now() - Date.parse(session.lastSeenAt) < seenEveryMs) return session;
  return noteVisit(db, session, client);
}

/** Saves that the session is still in use. If the disk is full, the user can go on reading without it. */
function noteVisit(db: Db, session: StoredSession, client: Client): StoredSession {
  // In the transaction of a request, a full disk would undo all. The request has noted its visit before.
  if (db.inTransaction) return session;
  const now = new Date().toISOString();
  try {
    if (!session.impersonation) noteAccess(db, session.userId, session.companyId, now);
    return sessions.change(db, session.id, { lastSeenAt: now, ip: client.ip });
  } catch (failure) {
    if (isDiskFull(failure)) return session;
    throw failure;
  }
}

export function isRunning(session: StoredSession): boolean {
  return new Date().toISOString() <= endsAtOf(session);
}

function endsAtOf({ impersonation, lastSeenAt }: StoredSession): string {
  return impersonation?.expiresAt ?? new Date(Date.parse(lastSeenAt) + lifetimeMs).toISOString();
}
