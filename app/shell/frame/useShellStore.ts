import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { storeOnDevice } from '#core/platform/deviceStorage.ts';

interface ShellStore {
  menuOpen: boolean;
  paletteOpen: boolean;
  /** Whether the sidebar shows only icons. This is the only value that the device remembers. */
  collapsed: boolean;
  setMenuOpen: (menuOpen: boolean) => void;
  setPaletteOpen: (paletteOpen: boolean) => void;
  setCollapsed: (collapsed: boolean) => void;
  toggleCollapsed: () => void;
}

export const useShellStore = create<ShellStore>()(
  persist(
    (set) => ({
      menuOpen: false,
      paletteOpen: false,
      collapsed: false,
      setMenuOpen: (menuOpen) => set({ menuOpen }),
      setPaletteOpen: (paletteOpen) => set({ paletteOpen }),
      setCollapsed: (collapsed) => set({ collapsed }),
      toggleCollapsed: () => set(({ collapsed }) => ({ collapsed: !collapsed })),
    }),
    {
      name: 'tv.shell',
      storage: storeOnDevice(),
      partialize: ({ collapsed }) => ({ collapsed }),
    },
  ),
);
