import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { del, get, set } from 'idb-keyval';
import { runAfterDelayOrOnHide } from '../browser/pageVisibility.ts';
import { withTimeout } from '../browser/withTimeout.ts';
import { cacheVersion, keptOnDevice } from './queryClient.ts';

const hour = 60 * 60 * 1000;
/** Age up to which the cache is restored. Some phones sell at a few fairs a year, and are offline there. */
const year = 365 * 24 * hour;
/** The cache reports changes many times a minute. */
const pauseMs = 1_000;

const key = 'tv.cache';

/** The app's first file, whose name changes with every build. On the development server each page counts as one. */
const build = globalThis.document?.currentScript?.getAttribute('src') ?? Date.now();

interface SavedRecord {
  queryKey: QueryKey;
  state: { data: unknown; dataUpdatedAt: number };
}

/** What the device has of the cache. */
export interface SavedCache {
  timestamp: number;
  buster: string;
  /** What saved it. Records of another build lack what is new since. */
  build: string | number;
  clientState: { queries: SavedRecord[] };
}

/**
 * Brings back the records that the device keeps, and from then on saves them. Never fails: a device without a
 * database works all the same.
 */
export async function openSavedCache(client: QueryClient, handedOver?: SavedCache): Promise<void> {
  keepSaving(client, await restoreCache(client, handedOver).catch(() => 0));
}

/**
 * Every record was read well once, whatever became of later attempts. Each is read again at its first use: what
 * changed last may not have been saved any more. Resolves to when they were saved.
 */
export async function restoreCache(client: QueryClient, handedOver?: SavedCache): Promise<number> {
  const text = handedOver ? undefined : await withTimeout(get<string>(key));
  const saved: SavedCache | undefined = text ? JSON.parse(text) : handedOver;
  if (saved?.buster !== cacheVersion || Date.now() - saved.timestamp > year) return 0;

  const isOurs = saved.build === build;
  if (!isOurs) {
    const older = await import('./migrateCachedSession.ts');
    older.migrateCachedSession(saved.clientState.queries);
  }
  for (const { queryKey, state } of saved.clientState.queries) {
    const query = client.getQueryCache().build(client, { queryKey, ...keptOnDevice });
    if (query.state.data !== undefined) continue;
    const { data, dataUpdatedAt } = state;
    query.setState({ data, dataUpdatedAt, status: 'success', isInvalidated: true });
  }
  return isOurs && !handedOver ? saved.timestamp : 0;
}

/** Saves what changes in the cache. Returns how to stop that. */
export function keepSaving(client: QueryClient, savedAt: number): () => void {
  let last = { ...recordsOf(client), timestamp: savedAt };
  let cancelSave: (() => void) | undefined;

  function save() {
    cancelSave = undefined;
    const now = recordsOf(client);
    if (holdsTheSame(last, now)) return;
    last = now;
    // A device without a database works all the same, and then forgets with the page.
    set(key, JSON.stringify(now)).catch(() => {});
  }
  const stop = client.getQueryCache().subscribe(({ type }) => {
    if (type === 'updated' || type === 'removed')
      cancelSave ??= runAfterDelayOrOnHide(save, pauseMs);
  });
  return () => {
    stop();
    cancelSave?.();
  };
}

/** Changes reach the device a moment later; a sign-out must not wait for that. */
export const forgetSavedCache = async () => del(key);

export function recordsOf(client: QueryClient): SavedCache {
  const queries = client
    .getQueryCache()
    .getAll()
    // Also when the last refresh failed: without a connection all of them do.
    .filter(({ meta, state }) => meta?.persist === true && state.data != null)
    .map(({ queryKey, state: { data, dataUpdatedAt } }) => ({
      queryKey,
      state: { data, dataUpdatedAt },
    }));
  return { timestamp: Date.now(), buster: cacheVersion, build, clientState: { queries } };
}

/** Now and then even the same records are saved again, or one day they would count as too old. */
function holdsTheSame(saved: SavedCache, now: SavedCache): boolean {
  const before = saved.clientState.queries;
  const { queries } = now.clientState;
  return (
    now.timestamp - saved.timestamp < hour &&
    queries.length === before.length &&
    queries.every(
      ({ queryKey, state }, index) =>
        queryKey === before[index]?.queryKey && state.data === before[index]?.state.data,
    )
  );
}
