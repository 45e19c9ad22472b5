import { isLent, type OrderListItem, orderStatusMeta } from '@torvi/contracts';
import { Badge, type BadgeProps } from '@torvi/ui';

interface OrderStatusBadgeProps extends Pick<BadgeProps, 'size' | 'className'> {
  order: Pick<OrderListItem, 'status' | 'isConditional'>;
  /** For tight places. */
  short?: boolean | undefined;
}

/** Where an order stands. Pieces that are still with the customer are no order yet. */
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
