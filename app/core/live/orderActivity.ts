/** Data of the event that tells all screens with orders about a new or newly paid order. */
export interface OrderActivityDetail {
  orderId: string;
  kind: 'created' | 'paid';
}

const eventName = 'torvi:order-activity';

export function emitOrderActivity(
  orderId: string | null | undefined,
  kind: OrderActivityDetail['kind'],
) {
  if (!orderId) return;
  window.dispatchEvent(new CustomEvent(eventName, { detail: { orderId, kind } }));
}

export function onOrderActivity(listener: (detail: OrderActivityDetail) => void): () => void {
  const listen = (event: Event) => listener((event as CustomEvent<OrderActivityDetail>).detail);
  window.addEventListener(eventName, listen);
  return () => window.removeEventListener(eventName, listen);
}
