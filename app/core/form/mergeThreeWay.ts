import { deepEqual } from '../browser/deepEqual.ts';

/**
 * Merges the user's changes into a newly loaded record. `before`: the record without the user's changes. `mine`: the
 * record with them. `fresh`: the newly loaded record. Nested records and lists are merged too. If the user and somebody
 * else have changed the same value, the user's value is kept.
 */
export function mergeThreeWay<Values extends object>(
  mine: Values,
  before: Values,
  fresh: Values,
): Values {
  const result = { ...fresh };
  for (const name in mine) {
    if (!deepEqual(mine[name], before[name])) {
      result[name] = merged(mine[name], before[name], fresh[name]);
    }
  }
  return result;
}

/**
 * Replaces an edited record in its list, or adds a new record at the end. Keeps what others have changed in the record
 * since the user opened it.
 */
export function withUpserted<Entry extends { id: string }>(
  entries: readonly Entry[],
  edited: Entry,
  opened: Entry,
): Entry[] {
  if (!entries.some(({ id }) => id === edited.id)) return [...entries, edited];
  return entries.map((entry) =>
    entry.id === edited.id ? mergeThreeWay(edited, opened, entry) : entry,
  );
}

function merged<Value>(mine: Value, before: Value, fresh: Value): Value {
  if (deepEqual(fresh, before)) return mine;
  if (isItemList(mine) && isItemList(before) && isItemList(fresh)) {
    return itemsWithMine(mine, before, fresh) as Value;
  }
  return isPlain(mine) && isPlain(before) && isPlain(fresh)
    ? mergeThreeWay(mine, before, fresh)
    : mine;
}

const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/**
 * Item of a list that can be merged: a text, or a record identified by its `key` or `id`. New records have no `id` yet.
 */
type Item = string | { key: string } | { id: string };

/** Merges two changed lists. The order is that of `fresh`, unless the user has changed the order. */
function itemsWithMine(mine: Item[], before: Item[], fresh: Item[]): Item[] {
  const [myItems, itemsBefore, freshItems] = [byId(mine), byId(before), byId(fresh)];
  const isMoved = !deepEqual(idsIn(itemsBefore, mine), idsIn(myItems, before));
  const ids = isMoved ? [...mine, ...fresh].map(idOf) : [...fresh, ...mine].map(idOf);
  return [...new Set(ids)].flatMap((id) => {
    const [item, itemBefore, freshItem] = [
      myItems.get(id),
      itemsBefore.get(id),
      freshItems.get(id),
    ];
    if (!item) return freshItem && !itemBefore ? [freshItem] : [];
    if (itemBefore && freshItem) return [merged(item, itemBefore, freshItem)];
    // Somebody else has removed this item. It stays only if the user has changed it.
    return deepEqual(item, itemBefore) ? [] : [item];
  });
}

function idOf(item: Item): string {
  if (typeof item === 'string') return item;
  return 'key' in item ? item.key : item.id;
}

const idsIn = (known: ReadonlyMap<string, Item>, items: readonly Item[]) =>
  items.map(idOf).filter((id) => known.has(id));

const byId = (items: readonly Item[]) => new Map(items.map((item) => [idOf(item), item]));

function isItemList(value: unknown): value is Item[] {
  return (
    Array.isArray(value) &&
    value.every((item) => typeof item === 'string' || typeof (item?.key ?? item?.id) === 'string')
  );
}
