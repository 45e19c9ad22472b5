import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { storeOnDevice } from '#core/platform/deviceStorage.ts';
import { pageOwnerKey, recentsKey } from '#core/session/pageOwner.ts';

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
  /** Recent destinations of each user and store, newest first. The keys come from `pageOwnerKey`. */
  byOwner: Partial<Record<string, PaletteRecent[]>>;
  push: (recent: PaletteRecent) => void;
}

const most = 6;

export const usePaletteRecents = create<RecentsStore>()(
  persist(
    (set) => ({
      byOwner: {},
      push: (recent) =>
        set((store) => {
          const others = ownRecents(store).filter(({ id }) => id !== recent.id);
          const recents = [recent, ...others].slice(0, most);
          return { byOwner: { ...store.byOwner, [pageOwnerKey() ?? '']: recents } };
        }),
    }),
    {
      name: recentsKey,
      storage: storeOnDevice(),
      // Leaves out the destinations that an older version of the app saved for all users of a store.
      partialize: ({ byOwner }) => ({ byOwner }),
    },
  ),
);

const none: PaletteRecent[] = [];

/** Returns the recent destinations of the signed-in user in the current store. */
export const ownRecents = ({ byOwner }: Pick<RecentsStore, 'byOwner'>): PaletteRecent[] =>
  byOwner[pageOwnerKey() ?? ''] ?? none;
