import type { QueryClient, QueryFunctionContext } from '@tanstack/react-query';
import type { SessionRecord } from '@torvi/contracts';
import { del, get, keys, set } from 'idb-keyval';
import { painted } from '../browser/painted.ts';
import { whenIdle } from '../browser/whenIdle.ts';
import { meKey } from './sessionCache.ts';

interface SavedList {
  /** Whose list it is: another tab may have signed in somewhere else meanwhile. */
  owner: string;
  rows: string;
}

type FetchList<Row> = (context: QueryFunctionContext) => Promise<Row[]>;

const prefix = 'tv.list.';

/**
 * Keeps a list of thousands of rows on the device. The other records are restored before anything is
 * drawn, which such a list would hold up: it is read when a screen asks for it, and refreshed right after.
 */
export function keptApart<Row extends object>(fetch: FetchList<Row>): FetchList<Row> {
  return async (context) => {
    const { client, queryKey } = context;
    const key = prefix + queryKey.join('.');
    const known = client.getQueryData(queryKey);
    if (!known) {
      // What can be shown already comes first.
      await painted();
      const saved = await get<SavedList>(key).catch(() => undefined);
      if (saved && saved.owner === ownerOf(client)) {
        setTimeout(() => client.invalidateQueries({ queryKey, exact: true }));
        return JSON.parse(saved.rows);
      }
    }
    const rows = await fetch(context);
    if (rows !== known) whenIdle(() => void save(client, key, rows).catch(() => {}));
    return rows;
  };
}

export async function forgetKeptLists(): Promise<void> {
  const saved = await keys<string>();
  await Promise.all(saved.filter((key) => key.startsWith(prefix)).map((key) => del(key)));
}

async function save(client: QueryClient, key: string, rows: readonly object[]) {
  const owner = ownerOf(client);
  if (owner) await set(key, { owner, rows: `[${rows.map(textOf)}]` } satisfies SavedList);
}

function ownerOf(client: QueryClient): string | undefined {
  const me = client.getQueryData<SessionRecord | null>(meKey);
  return me?.company ? `${me.user.id} ${me.company.id}` : undefined;
}

/** Of a long list, a refresh mostly changes a few rows. */
const texts = new WeakMap<object, string>();

function textOf(row: object): string {
  const text = texts.get(row) ?? JSON.stringify(row);
  texts.set(row, text);
  return text;
}
