import type { StatusTone } from '../tone.ts';
import { type DeliveryType, isBrought } from './delivery.ts';

interface OrderStatusMeta {
  label: string;
  /** For tight places. */
  short: string;
  tone: StatusTone;
}

/** In the order in which an order runs through them. */
export const orderStatuses = [
  'open',
  'confirmed',
  'in_progress',
  'ready',
  'shipped',
  'completed',
  'canceled',
] as const;
export type OrderStatus = (typeof orderStatuses)[number];

export const orderStatusMeta: Readonly<Record<OrderStatus, OrderStatusMeta>> = {
  open: { label: 'Novo pedido', short: 'Novo', tone: 'warning' },
  confirmed: { label: 'Confirmado', short: 'Confirmado', tone: 'info' },
  in_progress: { label: 'Em preparação', short: 'Preparando', tone: 'info' },
  ready: { label: 'Pronto para retirada', short: 'Pronto', tone: 'primary' },
  shipped: { label: 'Saiu para entrega', short: 'Enviado', tone: 'primary' },
  completed: { label: 'Concluído', short: 'Concluído', tone: 'success' },
  canceled: { label: 'Cancelado', short: 'Cancelado', tone: 'danger' },
};

export const paymentStatuses = ['unpaid', 'partial', 'paid', 'refunded'] as const;
export type PaymentStatus = (typeof paymentStatuses)[number];

export const paymentStatusMeta: Readonly<
  Record<PaymentStatus, { label: string; tone: StatusTone }>
> = {
  unpaid: { label: 'A receber', tone: 'warning' },
  partial: { label: 'Pago parcialmente', tone: 'info' },
  paid: { label: 'Pago', tone: 'success' },
  refunded: { label: 'Estornado', tone: 'neutral' },
};

export const orderSourceLabels = {
  pos: 'PDV',
  catalog: 'Catálogo online',
  manual: 'Pedido manual',
  api: 'API',
} as const;
export type OrderSource = keyof typeof orderSourceLabels;
export const orderSources = Object.keys(orderSourceLabels) as readonly OrderSource[];

/** The customer has the pieces at home to try them on: nothing is sold yet. */
export const isLent = (order: { isConditional: boolean; status: OrderStatus }) =>
  order.isConditional && order.status === 'open';

/** Tells whether pieces of an order can come back: they were sent or sold. */
export const isReturnable = ({ status }: { status: OrderStatus }) =>
  status === 'shipped' || status === 'completed';

/** Returns whether the total of an order isn't final yet, since store and customer still have to agree on the freight. */
export const awaitsFreight = (order: {
  status: OrderStatus;
  shippingQuote?: { toAgree: boolean } | null;
}) =>
  order.status !== 'completed' &&
  order.status !== 'canceled' &&
  order.shippingQuote?.toAgree === true;

/** Where the button "next step" of an order leads; null when there is no next step. */
export function nextOrderStatus(status: OrderStatus, delivery: DeliveryType): OrderStatus | null {
  switch (status) {
    case 'open':
      return 'confirmed';
    case 'confirmed':
      return 'in_progress';
    case 'in_progress':
      return isBrought(delivery) ? 'shipped' : 'ready';
    case 'ready':
    case 'shipped':
      return 'completed';
    default:
      return null;
  }
}
