/**
 * Replaces `idb-keyval` in tests, which have no IndexedDB. As in a browser, every access takes a moment, and only
 * `update` is a transaction.
 */

const entries = new Map<string, unknown>();
let queue: Promise<unknown> = Promise.resolve();
let isFull = false;

const moment = () => new Promise((resolve) => setTimeout(resolve, 1));

export const deviceDatabase = {
  async reset() {
    await queue;
    entries.clear();
    isFull = false;
  },
  fill() {
    isFull = true;
  },
  /** Stops the database from answering. Returns a function that wakes it up. */
  sleep() {
    let wakeUp = () => {};
    queue = new Promise<void>((resolve) => {
      wakeUp = resolve;
    });
    return wakeUp;
  },
};

export const createStore = () => undefined;

export async function get(key: string): Promise<unknown> {
  await queue;
  return structuredClone(entries.get(key));
}

export async function set(key: string, value: unknown): Promise<void> {
  await moment();
  entries.set(key, structuredClone(value));
}

export async function del(key: string): Promise<void> {
  entries.delete(key);
}

export function update(key: string, change: (saved: unknown) => unknown): Promise<void> {
  const write = queue.then(async () => {
    const next = change(structuredClone(entries.get(key)));
    await moment();
    if (isFull) throw new DOMException('Sem espaço', 'QuotaExceededError');
    entries.set(key, structuredClone(next));
  });
  queue = write.catch(() => {});
  return write;
}
