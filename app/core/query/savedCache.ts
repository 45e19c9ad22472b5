import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { del, get, set } from 'idb-keyval';
import { runAfterDelayOrOnHide } from '../browser/pageVisibility.ts';
import { withTimeout } from '../browser/withTimeout.ts';
import { isSignedOut } from '../platform/pageOwner.ts';
import { cacheVersion, keptOnDevice } from './queryClient.ts';

const hour = 60 * 60 * 1000;
/**
 * Maximum age of a cache that is restored, in milliseconds. It is this long because some phones are used only a few
 * times a year, for sales at fairs without a connection.
 */
const year = 365 * 24 * hour;
/** Delay before changes are saved, in milliseconds, because the cache changes many times a minute. */
const pauseMs = 1_000;

const key = 'tv.cache';

/**
 * Identifies the build by the name of the app's first script, which changes with every build. On the development
 * server, each page load counts as a build.
 */
const build = globalThis.document?.currentScript?.getAttribute('src') ?? Date.now();

interface SavedRecord {
  queryKey: QueryKey;
  state: { data: unknown; dataUpdatedAt: number };
}

export interface SavedCache {
  timestamp: number;
  buster: string;
  /** Build of the app that saved the cache. Records of another build may lack new fields. */
  build: string | number;
  clientState: { queries: SavedRecord[] };
}

/**
 * Restores the records that are saved on the device, and saves them from then on. Never fails, because the app also
 * works without the device's database.
 */
export async function openSavedCache(client: QueryClient, handedOver?: SavedCache): Promise<void> {
  keepSaving(client, await restoreCache(client, handedOver).catch(() => 0));
}

/**
 * Restores the saved records, and marks them as outdated: each is loaded again at its first use, because the latest
 * changes may not have been saved. Returns the time of the last save. 0: the saved copy is missing or outdated, so the
 * cache has to be saved even if its records stay the same.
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

/** Saves the cache whenever it changes, while a user is signed in. Returns a function that ends the saving. */
export function keepSaving(client: QueryClient, savedAt: number): () => void {
  let last = { ...recordsOf(client), timestamp: savedAt };
  let cancelSave: (() => void) | undefined;

  function save() {
    cancelSave = undefined;
    if (isSignedOut(client)) return;
    const now = recordsOf(client);
    if (holdsTheSame(last, now)) return;
    last = now;
    // Without the device's database, the records last until the page is closed.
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

/** Deletes the saved cache, when the user signs out. */
export const forgetSavedCache = async () => del(key);

export function recordsOf(client: QueryClient): SavedCache {
  const queries = client
    .getQueryCache()
    .getAll()
    // Includes records whose last refresh failed. While the device is offline, every refresh fails.
    .filter(({ meta, state }) => meta?.persist === true && state.data != null)
    .map(({ queryKey, state: { data, dataUpdatedAt } }) => ({
      queryKey,
      state: { data, dataUpdatedAt },
    }));
  return { timestamp: Date.now(), buster: cacheVersion, build, clientState: { queries } };
}

/**
 * Tells whether two caches hold the same records. After an hour, they count as different, so that the cache is saved
 * again with the current time and doesn't become too old to be restored.
 */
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
