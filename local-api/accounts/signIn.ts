import type { AuthAnswer } from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { storesOf } from '../stores/stores.ts';
import { lastStoresOnDevice, rememberDevice } from './knownDevices.ts';
import { hashToken } from './passwords.ts';
import { sessionRecord } from './sessionRecord.ts';
import { type NewSession, openSession, sessions } from './sessions.ts';
import { type StoredUser, users } from './users.ts';

/** Opens a session for a user whose identity was checked, and logs the sign-in. */
export function signIn(
  call: Call,
  user: StoredUser,
  { companyId = storeToOpen(call, user), ...session }: Partial<Omit<NewSession, 'userId'>> = {},
): AuthAnswer {
  const token = openSession(call.db, call.client, { ...session, userId: user.id, companyId });
  const opened = sessions.get(call.db, hashToken(token));
  if (!opened) throw new Error('The session was not kept');
  call.newToken = token;
  // Ends the browser's former session. Otherwise, a late response to an earlier request could set the old cookie again
  // and bring that session back.
  if (call.isSignedIn) sessions.remove(call.db, call.session.id);
  const { impersonation } = opened;
  if (!impersonation) rememberStore(call, user.id, companyId);
  log(call, impersonation ? 'support.impersonation_started' : 'auth.login', {
    by: { user, companyId, impersonation },
  });
  return {
    me: sessionRecord(call.db, opened, user),
    // Browsers get the token only as a cookie, which scripts can't read.
    ...(call.client.type === 'mobile' && { token }),
  };
}

/** Saves which store opens at the user's next sign-in, on this device and on new devices. */
export function rememberStore(call: Call, userId: string, companyId: string | null) {
  rememberDevice(call, userId, companyId);
  if (companyId) users.change(call.db, userId, { lastCompanyId: companyId });
}

/**
 * Returns the store that was used last on this device, or else the store that the user opened last on any device. Null:
 * the user has no store, or has to choose between several.
 */
function storeToOpen(call: Call, user: StoredUser): string | null {
  const ids = storesOf(call.db, user.id).map((store) => store.id);
  const last = [...lastStoresOnDevice(call, user.id), user.lastCompanyId].find(
    (id) => id && ids.includes(id),
  );
  return last ?? (ids.length === 1 ? (ids[0] ?? null) : null);
}
