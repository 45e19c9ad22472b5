import { api } from '../api/client.ts';
import { ApiError } from '../api/errors.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';

/**
 * Storage key that is set when a sign-out didn't reach the server. The session cookie then still exists, because only
 * the server can remove it. The device treats the user as signed out until a repeated sign-out succeeds.
 */
const key = 'tv.signout';

export const signOutOwed = {
  isSet: () => deviceStorage.get(key) !== null,
  set: () => deviceStorage.set(key, '1'),
  clear: () => deviceStorage.set(key, null),
};

let running: Promise<boolean> | undefined;

/** Ends the session on the server. Returns false if the server could not be reached. */
export function signOutOnServer(): Promise<boolean> {
  running ??= endSession().finally(() => {
    running = undefined;
  });
  return running;
}

/**
 * Waits for a sign-out that is running, or repeats one that hasn't reached the server. Await this before signing in,
 * because a late sign-out would end the new session.
 */
export async function settleSignOut(): Promise<void> {
  if (running || signOutOwed.isSet()) await signOutOnServer();
}

async function endSession(): Promise<boolean> {
  try {
    await api.post('/auth/logout', undefined, { silent: true, maxSilenceMs: 5_000, once: true });
  } catch (error) {
    const isSignedOut = error instanceof ApiError && error.status === 401;
    if (!isSignedOut) return false;
  }
  signOutOwed.clear();
  return true;
}
