import { useEffect, useRef, useState } from 'react';
import { onOrderActivity } from '#core/live/orderActivity.ts';
import type { CatalogOrder } from './api/catalogOrders.ts';

/**
 * Returns the last order that arrived while the page was open. `orders` must begin with the newest one. Orders that a
 * live update reported are left out, because a toast has already announced them.
 */
export function useArrivedOrder(
  orders: readonly CatalogOrder[] | undefined,
): CatalogOrder | undefined {
  const [arrived, setArrived] = useState<CatalogOrder>();
  const toldOf = useRef(new Set<string>());
  const lastNumber = useRef<number>(undefined);

  useEffect(() => onOrderActivity(({ orderId }) => void toldOf.current.add(orderId)), []);

  useEffect(() => {
    if (!orders) return;
    const [newest] = orders;
    const { current: last } = lastNumber;
    const isNew = newest && last !== undefined && newest.number > last;
    if (isNew && !toldOf.current.has(newest.id)) setArrived(newest);
    // When the newest order leaves the list, the next one is older, so it isn't announced.
    lastNumber.current = Math.max(last ?? 0, newest?.number ?? 0);
  }, [orders]);

  return arrived;
}
