import type { QueryClient, QueryFunctionContext, QueryKey } from '@tanstack/react-query';
import { del, get, keys, set } from 'idb-keyval';
import { isPageHidden, runAfterDelayOrOnHide } from '../browser/pageVisibility.ts';
import { painted } from '../browser/painted.ts';
import { msUntilTypingPause } from '../browser/typing.ts';
import { withTimeout } from '../browser/withTimeout.ts';
import { cacheVersion, keptOnDevice } from '../query/queryClient.ts';
import { pageOwner } from './pageOwner.ts';

interface SavedList {
  /** Whose list it is: another tab may have signed in somewhere else. */
  owner: string;
  version: string;
  /** The entries that hold its rows, in their order. */
  portions: string[];
}

type FetchList<Row> = (context: QueryFunctionContext) => Promise<Row[]>;

const prefix = 'tv.list.';

/** Every sale changes a few rows: to write out thousands each time would wear on a phone. */
const savePauseMsPerRow = 12;
/** Few enough rows to write down or to read between two keys. */
const portion = 100;
/** As many rows as fill a screen. */
const firstCount = 60;

/**
 * Keeps a list of thousands of rows on the device. The other records are restored before anything is
 * drawn, which such a list would hold up: it is read when a screen asks for it, and refreshed right after.
 * Its first rows are kept with the others, for the screen to begin with.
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
    // Browsers read a time long past as one to come.
    runAfterDelayOrOnHide(
      save,
      Math.max(0, lastSaveAt + rowCount * savePauseMsPerRow - Date.now()),
    );
  }

  return async (context) => {
    const { client, queryKey } = context;
    const known = client.getQueryData(queryKey);
    if (!known) {
      // What can be shown already comes first.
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

/** What a list begins with, once it is kept on the device. */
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
    if (saved?.version !== cacheVersion || saved.owner !== pageOwner()) return undefined;
    const readPortion = async (key: string): Promise<Row[]> => JSON.parse((await get(key)) ?? '');
    return (await Promise.all(saved.portions.map(readPortion))).flat();
  } catch {
    // A browser without a database, or one that is broken.
    return undefined;
  }
}

/** The list before stays whole until all of this one is written. */
async function saveList(client: QueryClient, queryKey: QueryKey) {
  const owner = pageOwner();
  const rows = client.getQueryData<object[]>(queryKey);
  if (!owner || !rows) return;
  const key = keyOf(queryKey);
  const savedAt = Date.now();
  const portions: string[] = [];
  const forgetPortions = () => forget((each) => portions.includes(each));
  // On a full device, sales need the space that the first portions have taken.
  async function giveUp(failure: unknown) {
    await forgetPortions();
    throw failure;
  }
  for (let start = 0; start < rows.length; start += portion) {
    const name = `${key}.${savedAt}.${start}`;
    portions.push(name);
    // Out of sight nobody types, and browsers stretch each pause to a second.
    if (!isPageHidden()) await new Promise((resolve) => setTimeout(resolve, msUntilTypingPause()));
    await set(name, JSON.stringify(rows.slice(start, start + portion))).catch(giveUp);
    // Somebody has signed out meanwhile.
    if (!client.getQueryData(queryKey)) return forgetPortions();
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

/** Another tab that saves at the same time would take this one's portions for old ones. */
const alone = (save: () => Promise<void>): Promise<void> =>
  globalThis.navigator?.locks?.request(prefix, save) ?? save();

const keyOf = (queryKey: QueryKey) => prefix + queryKey.join('.');
const firstKeyOf = (queryKey: QueryKey) => [...queryKey, 'first'];
