import type { PersistStorage } from 'zustand/middleware';

/** Local storage that may be switched off: reads as empty then, and drops what is written. */
export const deviceStorage = {
  get(key: string): string | null {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  },
  /** Returns the keys that begin with a prefix. */
  keys(prefix: string): string[] {
    try {
      return Object.keys(localStorage).filter((key) => key.startsWith(prefix));
    } catch {
      return [];
    }
  },
  /** Null removes the key. */
  set(key: string, value: string | null) {
    try {
      if (value === null) localStorage.removeItem(key);
      else localStorage.setItem(key, value);
    } catch {
      // Nothing is kept then.
    }
  },
};

/**
 * For the stores of the device: they work without local storage too, and then forget with the page. What another
 * version has kept is taken as well: a store begins with its defaults for what that lacks.
 */
export const storeOnDevice = <State>(): PersistStorage<State> => ({
  getItem(key) {
    const kept = JSON.parse(deviceStorage.get(key) ?? 'null');
    return kept && { state: kept.state };
  },
  setItem: (key, state) => deviceStorage.set(key, JSON.stringify(state)),
  removeItem: (key) => deviceStorage.set(key, null),
});
