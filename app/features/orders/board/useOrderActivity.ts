/*
 * Collects live order events in a map from order id to kind, and takes entries out again with one
 * timer per event.
 */
import { useEffect, useState } from 'react';
import { type OrderActivityDetail, onOrderActivity } from '#core/live/orderActivity.ts';

export type Activity = OrderActivityDetail['kind'];

const shownMs = 9_000;

/** Returns the orders that have arrived or been paid in the last 9 seconds, by id. */
export function useOrderActivity(): ReadonlyMap<string, Activity> {
  const [activity, setActivity] = useState<ReadonlyMap<string, Activity>>(new Map());

  useEffect(() => {
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const stop = onOrderActivity(({ orderId, kind = 'created' }) => {
      if (!orderId) return;
      // The map is copied because React skips a render when the state keeps the same reference.
      setActivity((before) => new Map(before).set(orderId, kind));
      const timer = setTimeout(() => {
        timers.delete(timer);
        setActivity((before) => new Map([...before].filter(([id]) => id !== orderId)));
      }, shownMs);
      timers.add(timer);
    });
    // On unmount, the subscription ends first, so no new timer can start while the pending ones
    // are cleared.
    return () => {
      stop();
      for (const timer of timers) clearTimeout(timer);
    };
  }, []);

  return activity;
}
