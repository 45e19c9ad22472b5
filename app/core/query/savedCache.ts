import { createAsyncStoragePersister } from '@tanstack/query-async-storage-persister';
import type { PersistedClient, Persister } from '@tanstack/react-query-persist-client';
import { del, get, set } from 'idb-keyval';

const hour = 60 * 60 * 1000;

/** The text of each record that was saved or restored, for as long as the record is in use. */
const texts = new WeakMap<object, string>();

const key = 'tv.cache';

/** Reading thousands of products takes a while, so it begins before anything is drawn. */
let firstRead: Promise<string | undefined> | undefined;

export function startReadingSavedCache() {
  firstRead = get<string>(key);
  // Who asks for it hears of a failure.
  firstRead.catch(() => {});
}

function read() {
  const reading = firstRead ?? get<string>(key);
  firstRead = undefined;
  return reading;
}

const storage = createAsyncStoragePersister({
  key,
  storage: { getItem: read, setItem: set, removeItem: del },
  serialize,
  deserialize,
});

/** What the device has, or is about to have. */
let last: PersistedClient | undefined;

/**
 * The records kept on this device. A shop has thousands of products, and the cache reports changes many
 * times a minute: only what has really changed is written out again, and nothing is saved for the rest.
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

/** One line for the cache without its records, then one for each of them. */
function serialize(client: PersistedClient): string {
  const { queries } = client.clientState;
  const withoutRecords = queries.map((query) => ({
    ...query,
    // Every record was read well once, whatever became of later attempts. After a restart each is read
    // again at its first use: what changed last may not have been saved any more.
    state: { ...query.state, data: undefined, status: 'success', error: null, isInvalidated: true },
  }));
  const cache = { ...client, clientState: { ...client.clientState, queries: withoutRecords } };
  return [JSON.stringify(cache), ...queries.map(({ state }) => textOf(state.data))].join('\n');
}

function deserialize(saved: string): PersistedClient {
  const [cache = '', ...records] = saved.split('\n');
  const client: PersistedClient = JSON.parse(cache);
  for (const [index, query] of client.clientState.queries.entries()) {
    const text = records[index] ?? '';
    query.state.data = JSON.parse(text);
    remember(query.state.data, text);
  }
  return client;
}

function textOf(record: unknown): string {
  const known = isObject(record) ? texts.get(record) : undefined;
  if (known !== undefined) return known;
  // Of a long list, a refresh mostly changes a few records.
  const text = Array.isArray(record) ? `[${record.map(textOf)}]` : JSON.stringify(record);
  remember(record, text);
  return text;
}

function remember(record: unknown, text: string) {
  if (isObject(record)) texts.set(record, text);
}

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;
