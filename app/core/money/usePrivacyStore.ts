import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { storeOnDevice } from '../platform/deviceStorage.ts';

interface PrivacyStore {
  hidden: boolean;
  toggle: () => void;
}

/** State of privacy mode, which hides amounts from people around the counter. Applies to the whole device. */
export const usePrivacyStore = create<PrivacyStore>()(
  persist(
    (set) => ({
      hidden: false,
      toggle: () => set(({ hidden }) => ({ hidden: !hidden })),
    }),
    { name: 'tv.privacy', storage: storeOnDevice() },
  ),
);

export const usePrivacyHidden = () => usePrivacyStore(({ hidden }) => hidden);
