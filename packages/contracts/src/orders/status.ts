import type { StatusTone } from '../tone.ts';
import { type DeliveryType, isBrought } from './delivery.ts';

interface OrderStatusMeta {
  label: string;
  /** Shorter label for narrow places. */
  short: string;
  tone: StatusTone;
}

/** Order statuses, in the usual sequence. */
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

/** Tells whether the order is a *condicional* whose pieces are still with the customer, not sold yet. */
export const isLent = (order: { isConditional: boolean; status: OrderStatus }) =>
  order.isConditional && order.status === 'open';

/** Tells whether pieces of an order can be returned: only after shipping or sale. */
export const isReturnable = ({ status }: { status: OrderStatus }) =>
  status === 'shipped' || status === 'completed';

/** Tells whether store and customer still have to agree on the delivery fee, so that the order's total may change. */
export const awaitsFreight = (order: {
  status: OrderStatus;
  shippingQuote?: { toAgree: boolean } | null;
}) =>
  order.status !== 'completed' &&
  order.status !== 'canceled' &&
  order.shippingQuote?.toAgree === true;

/** Returns the status that follows in an order's usual sequence. Null: there is no next step. */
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
