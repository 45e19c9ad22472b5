/*
 * Shows how an order is delivered, as an outlined badge. Text, tooltip and icon come together from
 * `deliveryChipInfo`, so a change to the wording belongs there.
 */
import type { Order } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import { deliveryChipInfo } from '../deliveryChip.ts';

interface OrderDeliveryBadgeProps {
  order: Pick<Order, 'deliveryType' | 'shippingMethod'>;
  className?: string | undefined;
}

export function OrderDeliveryBadge({ order, className }: OrderDeliveryBadgeProps) {
  const { label, title, Icon } = deliveryChipInfo(order);
  return (
    <Badge tone="outline" title={title} className={className}>
      <Icon aria-hidden="true" />
      {label}
    </Badge>
  );
}
