import { deepEqual } from '../browser/deepEqual.ts';

/**
 * A fresh reading, with the members that differ from an earlier one as they are in `mine`. Records inside of
 * it, and lists of records or choices, are brought together in the same way.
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
 * Puts a record into its list that was edited apart, or a new one at the end. What others have changed in it since
 * it was opened stays.
 */
export function withEdited<Entry extends { id: string }>(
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

/** A record, known by its key before it has an id, or a choice that is nothing but its name. */
type Item = string | { key: string } | { id: string };

/** In the order that others have given them, unless the user has changed it too. */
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
    // Somebody took it away. What the user has changed in it speaks for keeping it.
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
