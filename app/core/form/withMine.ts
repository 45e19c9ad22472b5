import { deepEqual } from '../browser/deepEqual.ts';

/**
 * A fresh reading, with the members that differ from an earlier one as they are in `mine`. Records inside of
 * it, and lists of them, are brought together in the same way.
 */
export function withMine<Values extends object>(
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

function merged<Value>(mine: Value, before: Value, fresh: Value): Value {
  if (isRecordList(mine) && isRecordList(before) && isRecordList(fresh)) {
    return recordsWithMine(mine, before, fresh) as Value;
  }
  return isPlain(mine) && isPlain(before) && isPlain(fresh) ? withMine(mine, before, fresh) : mine;
}

const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

interface Identified {
  id: string;
}

/** In the user's order, with what others added at the end. */
function recordsWithMine(mine: Identified[], before: Identified[], fresh: Identified[]) {
  const [recordsBefore, freshRecords] = [byId(before), byId(fresh)];
  const kept = mine.flatMap((record) => {
    const recordBefore = recordsBefore.get(record.id);
    const freshRecord = freshRecords.get(record.id);
    if (recordBefore && freshRecord) return [withMine(record, recordBefore, freshRecord)];
    // Somebody took it away. What the user has changed in it speaks for keeping it.
    const isTouched = !deepEqual(record, recordBefore);
    return isTouched ? [record] : [];
  });
  const known = byId([...mine, ...before]);
  return [...kept, ...fresh.filter(({ id }) => !known.has(id))];
}

const byId = (records: readonly Identified[]) =>
  new Map(records.map((record) => [record.id, record]));

function isRecordList(value: unknown): value is Identified[] {
  return Array.isArray(value) && value.every((item) => typeof item?.id === 'string');
}
