import {
  changedMeanwhileCode,
  check,
  fingerprintOf,
  type SeenValues,
  seenValuesSchema,
} from '@torvi/contracts';
import { nameOf } from '../audit/recordName.ts';
import { type Db, withoutChanges } from '../database/database.ts';
import type { Endpoint } from './endpoint.ts';
import { Refusal } from './refusal.ts';

/** GET request for a record that a write names. */
export interface SeenGet {
  endpoint: Endpoint;
  params: Record<string, string>;
  query: Record<string, string>;
}

interface Screen {
  seen: SeenValues;
  /** GET requests for the records in `seen`, in the same order. */
  gets: readonly SeenGet[];
  /** Returns what the user would get now from a GET request. */
  read: (get: SeenGet) => unknown;
}

/**
 * Carries out a write, but refuses it if a value has changed that its user saw. Must be called in the write's
 * transaction. A write that changes none of the records is never refused, since somebody else has already done the
 * same.
 */
export function unlessChangedMeanwhile(
  db: Db,
  { seen, gets, read }: Screen,
  write: () => unknown,
): unknown {
  const paths = Object.keys(seen);
  const readNow = (get: SeenGet) => withoutChanges(db, () => readOrNull(get, read));
  const records = gets.map(readNow);
  const current = paths.map((path, place) => {
    const names = Object.keys(seen[path] ?? {});
    return [path, Object.fromEntries(names.map((name) => [name, valueAt(records[place], name)]))];
  });
  const now: SeenValues = Object.fromEntries(current);
  const changedPath = paths.find((path) => !isSame(seen[path], now[path]));
  if (changedPath === undefined) return write();

  // If the endpoint itself refuses the write, its message says more.
  const answer = write();
  const isUnchanged = (get: SeenGet, place: number) =>
    records[place] !== null && isSame(readNow(get), records[place]);
  if (gets.every(isUnchanged)) return answer;
  const name = nameOf(db, records[paths.indexOf(changedPath)]);
  const what = name ? `Algo mudou em “${name}”` : 'Os dados mudaram enquanto isso';
  const message = `${what}, e nada foi feito. Confira e, se ainda for o caso, repita.`;
  throw new Refusal(409, changedMeanwhileCode, message, { seen: now });
}

const isSame = (one: unknown, other: unknown) => fingerprintOf(one) === fingerprintOf(other);

/**
 * Separates the values that the user saw from the other content of a request. `header`: content of `seenHeader`, which
 * requests without a JSON body have instead.
 */
export function separateSeenValues(
  sent: unknown,
  header: string | undefined,
): { body: unknown; seen?: SeenValues } {
  if (header)
    return { body: sent, seen: parseSeenValues(() => JSON.parse(decodeURIComponent(header))) };
  if (typeof sent !== 'object' || sent === null || !('seen' in sent)) return { body: sent };
  const { seen, ...body } = sent;
  return { body, seen: parseSeenValues(() => seen) };
}

function parseSeenValues(parse: () => unknown): SeenValues {
  try {
    const checked = check(seenValuesSchema, parse());
    if (checked.ok) return checked.value;
  } catch {}
  throw notComparable();
}

/** The app itself never sends such values. An older version of the app may do so, after an upgrade of the server. */
const notComparable = () =>
  new Refusal(400, 'BAD_REQUEST', 'Não foi possível salvar. Atualize a página e tente de novo.');

/** Returns null if the record was deleted, or if the user may no longer see it. */
function readOrNull(get: SeenGet, read: Screen['read']): unknown {
  try {
    return read(get);
  } catch (failure) {
    if (failure instanceof Refusal) return null;
    throw failure;
  }
}

/** Returns a value of a record by its name in `SeenValues`. */
function valueAt(record: unknown, name: string): unknown {
  if (name === '*') return fingerprintOf(record);
  const value = name.split('.').reduce<unknown>((holder, key) => {
    if (Array.isArray(holder)) return holder.find((each) => each?.id === key);
    return Object(holder)[key];
  }, record);
  return value ?? null;
}

/** Origin to which paths are added, because `URL` needs one. */
const anyOrigin = 'http://localhost';

/**
 * Returns a function that finds the GET requests for the records in `seen`. It refuses endpoints without `maxSeen`, more
 * records than that, and records of several endpoints.
 */
export function seenGetFinder(endpoints: readonly Endpoint[]) {
  const comparable = endpoints
    .filter(({ maxSeen }) => maxSeen)
    .map((endpoint) => {
      const pattern = endpoint.path.replace(/:(\w+)/g, '(?<$1>[^/]+)');
      return { endpoint, pattern: new RegExp(`^${pattern}$`) };
    });

  function find(path: string): SeenGet {
    if (!URL.canParse(path, anyOrigin)) throw notComparable();
    const { pathname, searchParams } = new URL(path, anyOrigin);
    for (const { endpoint, pattern } of comparable) {
      const match = pattern.exec(pathname);
      if (!match) continue;
      const params = Object.entries(match.groups ?? {});
      return {
        endpoint,
        params: Object.fromEntries(params),
        query: Object.fromEntries(searchParams),
      };
    }
    throw notComparable();
  }

  return function findAll(seen: SeenValues): SeenGet[] {
    const gets = Object.keys(seen).map(find);
    const [endpoint, ...others] = new Set(gets.map((get) => get.endpoint));
    if (others.length > 0 || gets.length > (endpoint?.maxSeen ?? 0)) throw notComparable();
    return gets;
  };
}
