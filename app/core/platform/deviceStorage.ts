import type { PersistStorage } from 'zustand/middleware';

/**
 * Beginning of the storage keys for what only the signed-in user may see, such as names of customers. All of them are
 * deleted when the session ends.
 */
export const userPrefix = 'tv.user.';

/**
 * Access to local storage that never throws. If the browser blocks local storage, reading returns nothing and writing
 * has no effect.
 */
export const deviceStorage = {
  get(key: string): string | null {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  },
  keys(prefix: string): string[] {
    try {
      return Object.keys(localStorage).filter((key) => key.startsWith(prefix));
    } catch {
      return [];
    }
  },
  /** Saves a value. Null: removes the key. */
  set(key: string, value: string | null) {
    try {
      if (value === null) localStorage.removeItem(key);
      else localStorage.setItem(key, value);
    } catch {
      // Local storage is full or blocked, so the value isn't saved.
    }
  },
};

/**
 * Returns the storage for Zustand stores that are kept on the device. Without local storage, their state is lost when
 * the page closes. State that another version of the app has saved is used too. Fields that are missing in it get their
 * default values.
 */
export const storeOnDevice = <State>(): PersistStorage<State> => ({
  getItem(key) {
    const kept = JSON.parse(deviceStorage.get(key) ?? 'null');
    return kept && { state: kept.state };
  },
  setItem: (key, state) => deviceStorage.set(key, JSON.stringify(state)),
  removeItem: (key) => deviceStorage.set(key, null),
});
