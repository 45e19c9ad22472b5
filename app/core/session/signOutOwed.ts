import { api } from '../api/client.ts';
import { ApiError } from '../api/errors.ts';
import { deviceStorage } from '../platform/deviceStorage.ts';

/**
 * In the browser the server's cookie is the session, and only the server can remove it. A sign-out
 * that did not reach it is owed: until it is made up for, nobody is signed in on this device.
 */
const key = 'tv.signout';
const patienceMs = 5_000;

export const signOutOwed = {
  isSet: () => deviceStorage.get(key) !== null,
  set: () => deviceStorage.set(key, '1'),
  clear: () => deviceStorage.set(key, null),
};

let running: Promise<boolean> | undefined;

/** Ends the session on the server. False when it could not be reached. */
export function signOutOnServer(): Promise<boolean> {
  running ??= endSession().finally(() => {
    running = undefined;
  });
  return running;
}

/** Await this before a session is opened: the late answer to a sign-out would end the new one. */
export async function settleSignOut(): Promise<void> {
  if (running || signOutOwed.isSet()) await signOutOnServer();
}

async function endSession(): Promise<boolean> {
  try {
    await api.post('/auth/logout', undefined, { silent: true, patienceMs, once: true });
  } catch (error) {
    const isAlreadyOut = error instanceof ApiError && error.status === 401;
    if (!isAlreadyOut) return false;
  }
  signOutOwed.clear();
  return true;
}
