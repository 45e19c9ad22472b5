import type { QueryClient } from '@tanstack/react-query';
import type { Order } from '@torvi/contracts';
import { refreshAreas } from '#core/query/refreshAreas.ts';
import { orderKeys } from './keys.ts';

/**
 * After every action on an order: its answer is the order as it is now, so that one is not asked for
 * again. Everything that counts orders, money or pieces is.
 */
export async function applyOrderUpdate(cache: QueryClient, order: Order): Promise<void> {
  const detail = orderKeys.detail(order.id);
  // An answer that is on its way would bring back the order as it was.
  await cache.cancelQueries({ queryKey: detail });
  cache.setQueryData(detail, order);

  void cache.invalidateQueries({
    queryKey: orderKeys.orders,
    predicate: ({ queryKey }) => queryKey[1] !== 'detail' || queryKey[2] !== order.id,
  });
  refreshAreas(cache, 'customers', 'dashboard', 'finance', 'products', 'stock', 'payments');
}
