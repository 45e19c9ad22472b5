import {
  awaitsFreight,
  formatDate,
  formatQuantity,
  goodsName,
  isLent,
  joined,
  type Order,
  type OrderListItem,
  type OrderStatus,
  type PaymentMethod,
} from '@torvi/contracts';

/** What the customer still has to pay. */
export function amountDue({
  status,
  totalCents,
  paidCents,
  dueCents = Math.max(totalCents - paidCents, 0),
}: Pick<Order, 'status' | 'totalCents' | 'paidCents' | 'dueCents'>): number {
  return status === 'canceled' ? 0 : dueCents;
}

/**
 * What papers and messages ask the customer for: nothing for a lent bag, when she has just got her money back, or while
 * the freight is to be agreed on.
 */
export const requestedCents = (
  order: Parameters<typeof amountDue>[0] &
    Pick<OrderListItem, 'paymentStatus' | 'isConditional' | 'shippingQuote'>,
) =>
  order.paymentStatus === 'refunded' || isLent(order) || awaitsFreight(order)
    ? 0
    : amountDue(order);

/** Returns whether the customer is asked to pay on the site. She isn't before the freight is agreed on. */
export const isOnlinePaymentRequested = (
  order: Parameters<typeof requestedCents>[0] & Pick<OrderListItem, 'payOnline'>,
) => order.payOnline && requestedCents(order) > 0;

/** Returns whether an order stays unconfirmed until the customer pays on the site. */
export const awaitsOnlinePayment = (
  order: Parameters<typeof amountDue>[0] & Pick<OrderListItem, 'payOnline'>,
) => order.payOnline && order.status === 'open' && amountDue(order) > 0;

/** What a sale still comes to after pieces of it came back. */
export const soldCentsOf = ({
  totalCents,
  returnedCents = 0,
}: Pick<OrderListItem, 'totalCents' | 'returnedCents'>) => totalCents - returnedCents;

/**
 * Returns whether the freight has to be agreed on before the order goes to this step. Customers who pay on the site pay
 * for goods and freight at once.
 */
export const needsFreightBefore = (
  order: Parameters<typeof awaitsFreight>[0] & Parameters<typeof awaitsOnlinePayment>[0],
  next: OrderStatus,
): boolean =>
  (next === 'shipped' || next === 'completed' || awaitsOnlinePayment(order)) &&
  awaitsFreight(order);

/** "Frete a combinar · Falta 1 Bolsa de palha": what an order in progress still needs. */
export function openPointsText(order: OrderListItem): string | undefined {
  const points = [awaitsFreight(order) && 'Frete a combinar', missingText(order)];
  return joined(' · ', points) || undefined;
}

function missingText({ missing = [] }: Pick<Order, 'missing'>): string | undefined {
  if (missing.length === 0) return undefined;
  const pieces = missing.map(
    (piece) => `${formatQuantity(piece.quantity, piece.unit)} ${goodsName(piece)}`,
  );
  const isOne = missing.length === 1 && missing.every(({ quantity }) => quantity < 2);
  return `${isOne ? 'Falta' : 'Faltam'} ${pieces.join(', ')}`;
}

/** What people call it: a sale stays one when it is canceled. */
export function orderKindLabel({
  status,
  isConditional,
  completedAt,
}: Pick<Order, 'status' | 'isConditional' | 'completedAt'>): 'Venda' | 'Condicional' | 'Pedido' {
  if (status === 'completed') return 'Venda';
  if (isConditional) return 'Condicional';
  return completedAt ? 'Venda' : 'Pedido';
}

/** Until when lent pieces are to be back, where a day was agreed. */
export const returnByText = (dueAt: string | null, timezone: string) =>
  dueAt ? `Devolver até ${formatDate(dueAt, timezone)}` : undefined;

export function enabledPaymentMethods(methods: readonly PaymentMethod[]): PaymentMethod[] {
  return methods.filter(({ enabled }) => enabled);
}
