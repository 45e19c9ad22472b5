import { isDeepStrictEqual } from 'node:util';
import { type AuditChanges, withheldValue } from '@torvi/contracts';

const secretNames = /password|secret|token|credential/i;

/**
 * Returns the old and new values of the named fields that differ between two states of a record. Null: none differs.
 */
export function changedFields(
  from: object,
  to: object,
  names: Iterable<string>,
): AuditChanges | null {
  const changes = [...names].flatMap((name) => {
    const [before, after] = [Reflect.get(from, name), Reflect.get(to, name)];
    if (isDeepStrictEqual(before ?? null, after ?? null)) return [];
    return [[name, withoutSecrets(name, before, after)]];
  });
  return changes.length > 0 ? Object.fromEntries(changes) : null;
}

/**
 * Removes secrets from a changed value. If a secret has changed, only one side contains a placeholder for it: the same
 * placeholder on both sides would look like no change. For lists of records, returns only the records that differ.
 */
function withoutSecrets(
  name: string,
  from: unknown,
  to: unknown,
): { from?: unknown; to?: unknown } {
  if (secretNames.test(name)) {
    if (isDeepStrictEqual(from, to)) return {};
    return to ? { to: withheldValue } : { from: withheldValue };
  }
  if (isRecordList(from) && isRecordList(to)) {
    return { from: without(from, to), to: without(to, from) };
  }
  if (!isPlain(from) && !isPlain(to)) return { from, to };

  const sides = { from: isPlain(from) ? {} : from, to: isPlain(to) ? {} : to };
  for (const inner of Object.keys({ ...(isPlain(from) && from), ...(isPlain(to) && to) })) {
    const pair = withoutSecrets(inner, valueIn(from, inner), valueIn(to, inner));
    if (isPlain(sides.from) && pair.from !== undefined) sides.from[inner] = pair.from;
    if (isPlain(sides.to) && pair.to !== undefined) sides.to[inner] = pair.to;
  }
  return sides;
}

interface ListedRecord {
  id: string;
}

const isRecordList = (value: unknown): value is ListedRecord[] =>
  Array.isArray(value) && value.every((each) => isPlain(each) && typeof each['id'] === 'string');

/**
 * Returns the records of `list` that are missing in `other` or differ there. This keeps the log short for lists with
 * hundreds of records, such as the items of a purchase.
 */
function without(list: readonly ListedRecord[], other: readonly ListedRecord[]): ListedRecord[] {
  const others = new Map(other.map((each) => [each.id, each]));
  return list.filter((each) => !isDeepStrictEqual(each, others.get(each.id)));
}

const valueIn = (holder: unknown, name: string) => (isPlain(holder) ? holder[name] : undefined);

function isPlain(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
