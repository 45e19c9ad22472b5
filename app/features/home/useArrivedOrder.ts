import { useEffect, useRef, useState } from 'react';
import { onOrderActivity } from '#core/live/orderActivity.ts';
import type { CatalogOrder } from './api/catalogOrders.ts';

/**
 * The last order that came while the screen was open, the newest first in `orders`. Those of the live news are left
 * out: a toast tells of them.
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
    // One that leaves the list uncovers an older one, which is no news.
    lastNumber.current = Math.max(last ?? 0, newest?.number ?? 0);
  }, [orders]);

  return arrived;
}
