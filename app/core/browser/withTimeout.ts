/**
 * Resolves like the given promise, or to undefined after 3 seconds. For promises that may never settle, such as those
 * of Safari's IndexedDB.
 */
export const withTimeout = <Value>(answer: Promise<Value>): Promise<Value | undefined> =>
  Promise.race([answer, new Promise<undefined>((resolve) => setTimeout(resolve, 3_000))]);
