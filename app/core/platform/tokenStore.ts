import { deviceStorage } from './deviceStorage.ts';
import { isNativeApp, mobileBridge, type SecureStore } from './shells.ts';

const key = 'tv.token';
/**
 * Key that is set when the secure store could not save a change. Local storage then has the current token, or none
 * after a sign-out.
 */
const localIsNewerKey = 'tv.token.newer';

const secureStore = mobileBridge?.secureStore;
let current: string | null = null;
let lastWrite = Promise.resolve();

/** Session token of the mobile app. Elsewhere, the server's cookie identifies the session. */
export const tokenStore = {
  get: (): string | null => current,

  /** Sets the token at once, and saves it on the device in the background. */
  set(token: string | null) {
    if (!isNativeApp) return;
    current = token;
    lastWrite = lastWrite.then(() => keepOnDevice(token));
  },

  /** Resolves once the token is saved. Await this before reloading the page. */
  isKept: () => lastWrite,
};

/** Loads the saved token when the app starts. Never fails. */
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
