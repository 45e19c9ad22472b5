import { isBrought, type Order, type OrderStatus } from '@torvi/contracts';

/**
 * Returns the steps for the progress bar: the usual ones for the delivery type, and any others that the order has
 * reached.
 */
export function progressSteps({
  status,
  deliveryType,
  events,
}: Pick<Order, 'status' | 'deliveryType' | 'events'>): OrderStatus[] {
  const isDelivered = isBrought(deliveryType);
  const hasReached = (step: OrderStatus) =>
    status === step || events.some(({ toStatus }) => toStatus === step);
  return [
    'open',
    'confirmed',
    'in_progress',
    ...(!isDelivered || hasReached('ready') ? (['ready'] as const) : []),
    ...(isDelivered || hasReached('shipped') ? (['shipped'] as const) : []),
    'completed',
  ];
}
