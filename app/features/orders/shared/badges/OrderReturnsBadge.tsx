/*
 * Marks orders with returned goods.
 */
import type { OrderListItem } from '@torvi/contracts';
import { Badge } from '@torvi/ui';

interface OrderReturnsBadgeProps {
  order: Pick<OrderListItem, 'returnedCents' | 'isUndone'>;
}

export function OrderReturnsBadge({
  order: { returnedCents = 0, isUndone = false },
}: OrderReturnsBadgeProps) {
  // Comes first, so an undone sale never reads as a partial return, whatever its `returnedCents`.
  if (isUndone) return <Badge>Devolvida</Badge>;
  return returnedCents > 0 ? <Badge>Com devolução</Badge> : null;
}
