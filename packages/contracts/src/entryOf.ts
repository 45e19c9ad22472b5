/**
 * Returns the table's own entry for a key that comes from outside, such as a URL segment or a value from a newer
 * server. Inherited properties such as "constructor" don't count.
 */
export function entryOf<Entry>(
  table: Readonly<Partial<Record<string, Entry>>>,
  key: string | null | undefined,
): Entry | undefined {
  return key != null && Object.hasOwn(table, key) ? table[key] : undefined;
}
