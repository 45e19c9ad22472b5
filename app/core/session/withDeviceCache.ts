import type { QueryClient, QueryFunctionContext, QueryKey } from '@tanstack/react-query';
import { del, get, keys, set } from 'idb-keyval';
import { isPageHidden, runAfterDelayOrOnHide } from '../browser/pageVisibility.ts';
import { painted } from '../browser/painted.ts';
import { msUntilTypingPause } from '../browser/typing.ts';
import { withTimeout } from '../browser/withTimeout.ts';
import { isOwn, isSignedOut, pageOwnerKey } from '../platform/pageOwner.ts';
import { cacheVersion, keptOnDevice } from '../query/queryClient.ts';

interface SavedList {
  /** User and store that the list belongs to. Another tab may have signed in to another store. */
  owner: string;
  version: string;
  /** Storage keys of the parts that hold the rows, in order. */
  portions: string[];
}

type FetchList<Row> = (context: QueryFunctionContext) => Promise<Row[]>;

const prefix = 'tv.list.';

/**
 * Pause between two saves, in milliseconds per row of the list. Every sale changes a few rows, and saving thousands of
 * rows each time would wear out a phone's storage.
 */
const savePauseMsPerRow = 12;
/** Number of rows in each saved part. Small enough to be read or written between two keystrokes. */
const portion = 100;
/** Number of rows that fill a screen. */
const firstCount = 60;

/**
 * Makes a query function keep its list of thousands of rows on the device. The saved list is read when a screen first
 * needs it, and then refreshed. Only the first rows are restored with the other records when the app starts, because
 * reading all of them would delay the start.
 */
export function withDeviceCache<Row extends object>(fetch: FetchList<Row>): FetchList<Row> {
  let lastSaveAt = 0;
  let willSave = false;
  let saved = Promise.resolve();

  function saveSoon(client: QueryClient, queryKey: QueryKey, rowCount: number) {
    if (willSave) return;
    willSave = true;
    const save = () => {
      willSave = false;
      lastSaveAt = Date.now();
      saved = saved.then(() => alone(() => saveList(client, queryKey))).catch(() => {});
    };
    // Browsers treat a large negative delay as a positive one.
    runAfterDelayOrOnHide(
      save,
      Math.max(0, lastSaveAt + rowCount * savePauseMsPerRow - Date.now()),
    );
  }

  return async (context) => {
    const { client, queryKey } = context;
    const known = client.getQueryData(queryKey);
    if (!known) {
      // Lets the screen show the data that it already has, before the device is read.
      await painted();
      const saved = await withTimeout(readList<Row>(queryKey));
      if (saved) {
        setTimeout(() => client.invalidateQueries({ queryKey, exact: true }));
        return saved;
      }
    }
    const rows = await fetch(context);
    if (rows !== known) saveSoon(client, queryKey, rows.length);
    return rows;
  };
}

/** Returns the first rows of a list that is kept on the device. */
export function firstRowsOf<Row>(client: QueryClient, queryKey: QueryKey): Row[] | undefined {
  return client.getQueryData<Row[]>(firstKeyOf(queryKey));
}

export const forgetKeptLists = () => forget((key) => key.startsWith(prefix));

async function forget(isOver: (key: string) => boolean) {
  const saved = await keys<string>();
  await Promise.all(saved.filter(isOver).map((key) => del(key)));
}

async function readList<Row>(queryKey: QueryKey): Promise<Row[] | undefined> {
  try {
    const saved = await get<SavedList>(keyOf(queryKey));
    if (saved?.version !== cacheVersion || !isOwn(saved)) return undefined;
    const readPortion = async (key: string): Promise<Row[]> => JSON.parse((await get(key)) ?? '');
    return (await Promise.all(saved.portions.map(readPortion))).flat();
  } catch {
    // The browser has no database, or the database is broken.
    return undefined;
  }
}

/** Saves the list in parts. The previously saved list stays complete until all new parts are written. */
async function saveList(client: QueryClient, queryKey: QueryKey) {
  const owner = pageOwnerKey();
  const rows = client.getQueryData<object[]>(queryKey);
  if (!owner || !rows || isSignedOut(client)) return;
  const key = keyOf(queryKey);
  const savedAt = Date.now();
  const portions: string[] = [];
  const forgetPortions = () => forget((each) => portions.includes(each));
  // If the device's storage is full, the parts written so far are deleted, because the space is needed to save sales.
  async function giveUp(failure: unknown) {
    await forgetPortions();
    throw failure;
  }
  for (let start = 0; start < rows.length; start += portion) {
    const name = `${key}.${savedAt}.${start}`;
    portions.push(name);
    // No pause on hidden pages: nobody types there, and browsers extend each pause to a second.
    if (!isPageHidden()) await new Promise((resolve) => setTimeout(resolve, msUntilTypingPause()));
    await set(name, JSON.stringify(rows.slice(start, start + portion))).catch(giveUp);
    // The user has signed out meanwhile.
    if (!client.getQueryData(queryKey) || isSignedOut(client)) return forgetPortions();
  }
  void client.prefetchQuery({
    queryKey: firstKeyOf(queryKey),
    queryFn: () => rows.slice(0, firstCount),
    ...keptOnDevice,
  });
  const saved: SavedList = { owner, version: cacheVersion, portions };
  await set(key, saved).catch(giveUp);
  await forget((each) => each.startsWith(`${key}.`) && !portions.includes(each));
}

/** Runs `save` while no other tab is saving. Otherwise, each tab would delete the other's new parts as outdated. */
const alone = (save: () => Promise<void>): Promise<void> =>
  globalThis.navigator?.locks?.request(prefix, save) ?? save();

const keyOf = (queryKey: QueryKey) => prefix + queryKey.join('.');
const firstKeyOf = (queryKey: QueryKey) => [...queryKey, 'first'];
