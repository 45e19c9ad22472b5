import { isBrought, type Order, type OrderStatus } from '@torvi/contracts';

/** The road of an order: what its delivery asks for, and every step that it did reach. */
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
