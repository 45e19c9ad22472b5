import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { followOtherTabs, storeOnDevice } from '#core/platform/deviceStorage.ts';
import type { FollowUp } from './followUp.ts';

interface FollowUpStore {
  /** Of every store, oldest first, and one for each order. */
  followUps: FollowUp[];
}

/** What is left to do in orders, until it is done: money that is in no book has no other trace. */
export const useFollowUpStore = create<FollowUpStore>()(
  persist((): FollowUpStore => ({ followUps: [] }), {
    name: 'tv.followUps',
    version: 1,
    storage: storeOnDevice(),
  }),
);

export function keepFollowUp(followUp: FollowUp) {
  dropFollowUp(followUp.orderId);
  useFollowUpStore.setState(({ followUps }) => ({ followUps: [...followUps, followUp] }));
}

export function dropFollowUp(orderId: string) {
  useFollowUpStore.setState(({ followUps }) => ({
    followUps: followUps.filter((each) => each.orderId !== orderId),
  }));
}

followOtherTabs(useFollowUpStore);
