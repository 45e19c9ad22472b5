import { createAsyncStoragePersister } from '@tanstack/query-async-storage-persister';
import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client';
import { del, get, set } from 'idb-keyval';

const hour = 60 * 60 * 1000;

const key = 'tv.cache';

/** Nothing is drawn before the session is known, so reading begins first of all. */
let firstRead: Promise<string | undefined> | undefined;

export function startReadingSavedCache() {
  firstRead = readDevice();
  // Who asks for it hears of a failure.
  firstRead.catch(() => {});
}

/** Without a database the browser throws before there is a promise. */
const readDevice = async () => get<string>(key);

function read() {
  const reading = firstRead ?? readDevice();
  firstRead = undefined;
  return reading;
}

const storage = createAsyncStoragePersister({
  key,
  storage: { getItem: read, setItem: set, removeItem: del },
  serialize,
});

/** What the device has, or is about to have. */
let last: PersistedClient | undefined;

/**
 * The records kept on this device. The cache reports changes many times a minute: only what has really
 * changed is written out again.
 */
export const savedCache: Persister = {
  persistClient(client) {
    if (last && holdsTheSame(last, client)) return;
    last = client;
    return storage.persistClient(client);
  },
  async restoreClient() {
    last = await storage.restoreClient();
    return last;
  },
  removeClient() {
    last = undefined;
    return storage.removeClient();
  },
};

/** Now and then even the same records are saved again, or one day they would count as too old. */
function holdsTheSame(saved: PersistedClient, client: PersistedClient): boolean {
  const before = saved.clientState.queries;
  const now = client.clientState.queries;
  return (
    client.timestamp - saved.timestamp < hour &&
    now.length === before.length &&
    now.every(({ queryHash, state }, index) => {
      const query = before[index];
      return query?.queryHash === queryHash && query.state.data === state.data;
    })
  );
}

/**
 * Every record was read well once, whatever became of later attempts. After a restart each is read again
 * at its first use: what changed last may not have been saved any more.
 */
function serialize(client: PersistedClient): string {
  const queries = client.clientState.queries.map((query) => ({
    ...query,
    state: { ...query.state, status: 'success', error: null, isInvalidated: true },
  }));
  return JSON.stringify({ ...client, clientState: { ...client.clientState, queries } });
}
