import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { storeOnDevice } from '#core/platform/deviceStorage.ts';

/** Destination that was opened from the palette, and is suggested the next time. */
export interface PaletteRecent {
  /** Unique id of the destination: "page:caixa", "product:0198…". */
  id: string;
  kind: 'page' | 'product' | 'customer' | 'order';
  label: string;
  hint: string;
  to: string;
}

interface RecentsStore {
  /** Recent destinations of each store, newest first. */
  byCompany: Partial<Record<string, PaletteRecent[]>>;
  push: (companyId: string, recent: PaletteRecent) => void;
}

const most = 6;

export const usePaletteRecents = create<RecentsStore>()(
  persist(
    (set) => ({
      byCompany: {},
      push: (companyId, recent) =>
        set(({ byCompany }) => {
          const others = (byCompany[companyId] ?? []).filter(({ id }) => id !== recent.id);
          const recents = [recent, ...others].slice(0, most);
          return { byCompany: { ...byCompany, [companyId]: recents } };
        }),
    }),
    { name: 'tv.palette.recentes', storage: storeOnDevice() },
  ),
);
