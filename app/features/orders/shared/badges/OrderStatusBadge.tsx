import { isLent, type OrderListItem, orderStatusMeta } from '@torvi/contracts';
import { Badge, type BadgeProps } from '@torvi/ui';

interface OrderStatusBadgeProps extends Pick<BadgeProps, 'size' | 'className'> {
  order: Pick<OrderListItem, 'status' | 'isConditional'>;
  /** True: uses a shorter text, for lists. */
  short?: boolean | undefined;
}

/** Shows the status of an order. Open conditionals have no order status yet, so the badge says "Condicional". */
export function OrderStatusBadge({ order, size = 'md', short, className }: OrderStatusBadgeProps) {
  if (isLent(order)) {
    return (
      <Badge tone="new" size={size} className={className}>
        Condicional
      </Badge>
    );
  }
  const meta = orderStatusMeta[order.status];
  return (
    <Badge tone={meta.tone} size={size} dot={size === 'md'} className={className}>
      {short || size === 'sm' ? meta.short : meta.label}
    </Badge>
  );
}
