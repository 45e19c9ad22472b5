/** A prime number, small enough for exact calculations with `base`. */
const modulus = 2 ** 36 - 5;
const base = 65_599;

/**
 * Returns a short hash of a value's JSON, to tell whether two values are equal. A missing field equals null, and the
 * order of an object's fields doesn't matter.
 */
export function fingerprintOf(value: unknown): string {
  const text = JSON.stringify(value ?? null, (_, inner) =>
    isObject(inner) ? sorted(inner) : inner,
  );
  let hash = 0;
  for (let at = 0; at < text.length; at++) hash = (hash * base + text.charCodeAt(at)) % modulus;
  return hash.toString(36);
}

const isObject = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function sorted(value: object): object {
  const fields = Object.entries(value).filter(([, field]) => field != null);
  return Object.fromEntries(fields.sort(([one], [other]) => (one < other ? -1 : 1)));
}
