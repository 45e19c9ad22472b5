import type { OrderCounts } from '@torvi/contracts';
import { usePermission } from '#core/session/usePermission.ts';
import { useOrderCounts } from '#features/orders/api/orderCounts.ts';

export function useOpenOrdersCount(): number {
  const mayKnow = usePermission(['orders.manage', 'sales.create'], 'any');
  const counts: Partial<OrderCounts> | undefined = useOrderCounts(mayKnow).data;
  return mayKnow ? (counts?.active ?? 0) + (counts?.conditional ?? 0) : 0;
}

/** Returns a label with the exact count for screen readers: "Pedidos, 150 em aberto". */
export function nameWithCount(label: string, count: number): string {
  return count > 0 ? `${label}, ${count} em aberto` : label;
}
