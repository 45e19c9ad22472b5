import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { hashToken, newToken } from './passwords.ts';

/**
 * A device on which a user has signed in before. Wrong passwords that strangers try on other devices don't block the
 * user on this one.
 */
interface KnownDevice {
  /** Hash of the device's token and the user's id. */
  id: string;
  seenAt: string;
  /** Store that the user had open last on this device. */
  companyId?: string | null;
}

const knownDevices = new Collection('known_devices', {
  columns: ({ seenAt }: KnownDevice) => ({ seenAt }),
  indexes: [['seenAt']],
});

/** Longest time for which browsers keep a cookie: 400 days. */
export const rememberedMs = 400 * 24 * 60 * 60_000;

/**
 * Replaces the user id in a record that isn't about a single user: it holds the store that was opened last on the
 * device, by any user.
 */
const anybody = '';

const idOf = (device: string, userId: string) => hashToken(`${device} ${userId}`);

/** Returns an id for this device if the user has signed in on it before. Undefined: the user never has. */
export function knownDeviceOf(call: Call, userId: string): string | undefined {
  if (call.isSignedIn && call.session.userId === userId) return call.session.id;
  return deviceRecord(call, userId)?.id;
}

/**
 * Returns the ids of two stores: the last store that this user opened on this device, and the last store that anybody
 * opened on it.
 */
export const lastStoresOnDevice = (call: Call, userId: string) =>
  [userId, anybody].map((id) => deviceRecord(call, id)?.companyId);

function deviceRecord({ db, client: { device } }: Call, userId: string) {
  return device === undefined ? undefined : knownDevices.get(db, idOf(device, userId));
}

export function rememberDevice(call: Call, userId: string, companyId: string | null) {
  const device = call.client.device ?? newToken();
  const seenAt = new Date().toISOString();
  for (const id of [userId, anybody]) {
    knownDevices.put(call.db, { id: idOf(device, id), seenAt, companyId });
  }
  call.newDevice = device;
}

/** Deletes devices whose cookie has expired. Yields after each batch. */
export function forgetOldDevices(db: Db): Generator<void> {
  const before = new Date(Date.now() - rememberedMs).toISOString();
  return knownDevices.removeWhere(db, { seenAt: { before } });
}
