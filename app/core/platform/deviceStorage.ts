import { createJSONStorage } from 'zustand/middleware';

/** Local storage that may be switched off: reads as empty then, and drops what is written. */
export const deviceStorage = {
  get(key: string): string | null {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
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

/** For the stores of the device: they work without local storage too, and then forget with the page. */
export const storeOnDevice = <State>() =>
  createJSONStorage<State>(() => ({
    getItem: deviceStorage.get,
    setItem: deviceStorage.set,
    removeItem: (key) => deviceStorage.set(key, null),
  }));
