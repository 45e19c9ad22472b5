/** Largest number of cached results. If there are more, all of them are removed. */
const maxCached = 10_000;

/**
 * Returns the same function with a cache, for a slow function that gets the same texts thousands of times in a loop. The
 * cache is cleared as soon as the running synchronous code has ended, so it takes no memory between two requests.
 */
export function withCache<Result>(read: (text: string) => Result): (text: string) => Result {
  const results = new Map<string, Result>();
  return (text) => {
    const known = results.get(text);
    if (known !== undefined) return known;
    const result = read(text);
    if (results.size >= maxCached) results.clear();
    if (results.size === 0) queueMicrotask(() => results.clear());
    results.set(text, result);
    return result;
  };
}
