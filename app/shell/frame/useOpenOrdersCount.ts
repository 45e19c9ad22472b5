import type { OrderCounts } from '@torvi/contracts';
import { usePermission } from '#core/session/usePermission.ts';
import { useOrderCounts } from '#features/orders/api/orderCounts.ts';

/** How many orders wait for someone: the number beside "Pedidos". */
export function useOpenOrdersCount(): number {
  const mayKnow = usePermission(['orders.manage', 'sales.create'], 'any');
  const counts: Partial<OrderCounts> | undefined = useOrderCounts(mayKnow).data;
  return mayKnow ? (counts?.active ?? 0) + (counts?.conditional ?? 0) : 0;
}

/** "Pedidos, 150 em aberto": for those who can't see the badge. */
export function nameWithCount(label: string, count: number): string {
  return count > 0 ? `${label}, ${count} em aberto` : label;
}
