import { deviceStorage } from './deviceStorage.ts';
import { isNativeApp, mobileBridge, type SecureStore } from './shells.ts';

const key = 'tv.token';
/** Stands while local storage holds what the secure store refused: a newer token, or its removal. */
const localIsNewerKey = 'tv.token.newer';

const secureStore = mobileBridge?.secureStore;
let current: string | null = null;
let lastWrite = Promise.resolve();

/** The bearer token of the mobile shell. Elsewhere the server's cookie carries the sign-in. */
export const tokenStore = {
  get: (): string | null => current,

  /** Counts at once; the device follows in the background, in the order of the calls. */
  set(token: string | null) {
    if (!isNativeApp) return;
    current = token;
    lastWrite = lastWrite.then(() => keepOnDevice(token));
  },

  /** Await this before the page is loaded anew. */
  isKept: () => lastWrite,
};

/** Loads the token at start. Never fails. */
export async function initTokenStore(): Promise<void> {
  if (!isNativeApp) return;

  const local = deviceStorage.get(key);
  if (!secureStore) {
    current = local;
    return;
  }
  try {
    const localIsNewer = deviceStorage.get(localIsNewerKey) !== null;
    const secure = localIsNewer ? null : await secureStore.read(key);
    current = secure ?? local;
    if (localIsNewer || (local !== null && secure === null)) await writeSecure(secureStore, local);
    forgetLocal();
  } catch {
    current = local;
  }
}

async function keepOnDevice(token: string | null) {
  if (!secureStore) {
    deviceStorage.set(key, token);
    return;
  }
  try {
    await writeSecure(secureStore, token);
    forgetLocal();
  } catch {
    deviceStorage.set(key, token);
    deviceStorage.set(localIsNewerKey, '1');
  }
}

function writeSecure(store: SecureStore, token: string | null): Promise<unknown> {
  return token === null
    ? store.remove(key)
    : store.write(key, token, { synchronize: false, accessLevel: 3 });
}

function forgetLocal() {
  deviceStorage.set(key, null);
  deviceStorage.set(localIsNewerKey, null);
}
