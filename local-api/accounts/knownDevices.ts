import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { hashToken, newToken } from './passwords.ts';

/** Someone was signed in on a device: whoever else tries wrong passwords doesn't keep her out there. */
interface KnownDevice {
  /** The hash of the device's own token and the user. */
  id: string;
  seenAt: string;
  /** The store that she had open last there. */
  companyId?: string | null;
}

const knownDevices = new Collection<KnownDevice>('known_devices');

/** As long as browsers keep a cookie. */
export const rememberedMs = 400 * 24 * 60 * 60_000;

/** In the place of a user's id. */
const anybody = '';

const idOf = (device: string, userId: string) => hashToken(`${device} ${userId}`);

/** Where the user is signed in now, or was before. */
export function knownDeviceOf(call: Call, userId: string): string | undefined {
  if (call.isSignedIn && call.session.userId === userId) return call.session.id;
  return deviceRecord(call, userId)?.id;
}

/** The store that she had open last on this device, then the one that anybody had. */
export const storesOpenedHere = (call: Call, userId: string) =>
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

export function forgetOldDevices(db: Db) {
  for (const { id, seenAt } of knownDevices.all(db)) {
    if (Date.parse(seenAt) + rememberedMs < Date.now()) knownDevices.remove(db, id);
  }
}
