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
export const storeOnDevice = <State>(): PersistStorage<State> => ({
  getItem: (key) => JSON.parse(deviceStorage.get(key) ?? 'null'),
  setItem: (key, state) => deviceStorage.set(key, JSON.stringify(state)),
  removeItem: (key) => deviceStorage.set(key, null),
});

interface StoreOnDevice {
  persist: { getOptions: () => { name?: string }; rehydrate: () => unknown };
}

/** Reads a store again when another tab has changed it, which would be written over otherwise. */
export function followOtherTabs({ persist }: StoreOnDevice) {
  if (typeof window === 'undefined') return;
  window.addEventListener('storage', ({ key }) => {
    if (key === persist.getOptions().name) void persist.rehydrate();
  });
}
