import {
  awaitsFreight,
  formatDate,
  formatQuantity,
  goodsName,
  isLent,
  joined,
  type Order,
  type OrderItem,
  type OrderListItem,
  type OrderStatus,
  type PaymentMethod,
} from '@torvi/contracts';

/** Returns what the customer still has to pay. 0 for canceled orders. */
export function amountDue({
  status,
  totalCents,
  paidCents,
  dueCents = Math.max(totalCents - paidCents, 0),
}: Pick<Order, 'status' | 'totalCents' | 'paidCents' | 'dueCents'>): number {
  return status === 'canceled' ? 0 : dueCents;
}

/**
 * Returns the amount that receipts and messages ask the customer to pay. 0 for open conditionals, after a refund, and
 * while the delivery fee isn't agreed on.
 */
export const requestedCents = (
  order: Parameters<typeof amountDue>[0] &
    Pick<OrderListItem, 'paymentStatus' | 'isConditional' | 'shippingQuote'>,
) =>
  order.paymentStatus === 'refunded' || isLent(order) || awaitsFreight(order)
    ? 0
    : amountDue(order);

/** Tells whether the customer is asked to pay online now. False while the delivery fee isn't agreed on. */
export const isOnlinePaymentRequested = (
  order: Parameters<typeof requestedCents>[0] & Pick<OrderListItem, 'payOnline'>,
) => order.payOnline && requestedCents(order) > 0;

/** Tells whether an order stays unconfirmed until the customer pays online. */
export const awaitsOnlinePayment = (
  order: Parameters<typeof amountDue>[0] & Pick<OrderListItem, 'payOnline'>,
) => order.payOnline && order.status === 'open' && amountDue(order) > 0;

/** Returns the total of a sale without its returned pieces. */
export const soldCentsOf = ({
  totalCents,
  returnedCents = 0,
}: Pick<OrderListItem, 'totalCents' | 'returnedCents'>) => totalCents - returnedCents;

/**
 * Tells whether the delivery fee must be agreed on before the order gets the status `next`. If the customer pays
 * online, this is needed even for the confirmation, because she pays for goods and delivery together.
 */
export const needsFreightBefore = (
  order: Parameters<typeof awaitsFreight>[0] & Parameters<typeof awaitsOnlinePayment>[0],
  next: OrderStatus,
): boolean =>
  (next === 'shipped' || next === 'completed' || awaitsOnlinePayment(order)) &&
  awaitsFreight(order);

/** Returns what an order in progress still needs: "Frete a combinar · Falta 1 Bolsa de palha". Undefined: nothing. */
export function openIssuesText(order: OrderListItem): string | undefined {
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

/** Returns how many pieces of an item came back: "Devolvido: 1 de 2", or "Devolvido: 2" if the customer kept none. */
export function returnedText({
  quantity,
  returnedQty,
  unit,
}: Pick<OrderItem, 'quantity' | 'returnedQty' | 'unit'>): string {
  const sold = returnedQty < quantity ? ` de ${formatQuantity(quantity, unit)}` : '';
  return `Devolvido: ${formatQuantity(returnedQty, unit)}${sold}`;
}

/** Returns the word for an order in texts: sale, conditional or order. A canceled sale is still called a sale. */
export function orderKindLabel({
  status,
  isConditional,
  completedAt,
}: Pick<Order, 'status' | 'isConditional' | 'completedAt'>): 'Venda' | 'Condicional' | 'Pedido' {
  if (status === 'completed') return 'Venda';
  if (isConditional) return 'Condicional';
  return completedAt ? 'Venda' : 'Pedido';
}

/** Returns the text with the return date of a conditional. Undefined: no date was agreed on. */
export const returnByText = (dueAt: string | null, timezone: string) =>
  dueAt ? `Devolver até ${formatDate(dueAt, timezone)}` : undefined;

export function enabledPaymentMethods(methods: readonly PaymentMethod[]): PaymentMethod[] {
  return methods.filter(({ enabled }) => enabled);
}
