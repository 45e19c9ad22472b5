/**
 * What a table holds under a key from outside, such as a part of an address or a word of a newer server.
 * Every object also answers to "constructor", which no table lists.
 */
export function entryOf<Entry>(
  table: Readonly<Partial<Record<string, Entry>>>,
  key: string | null | undefined,
): Entry | undefined {
  return key != null && Object.hasOwn(table, key) ? table[key] : undefined;
}
