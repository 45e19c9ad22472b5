import {
  amountLabel,
  deliveryTypeLabels,
  firstName,
  formatDate,
  formatMoney,
  formatOrderNumber,
  isLent,
  type Order,
  type OrderItem,
  type OrderListItem,
  roundQty,
} from '@torvi/contracts';
import { askedFor, orderKindLabel, returnByText } from './orderFacts.ts';

type MessagedOrder = Pick<
  OrderListItem,
  | 'number'
  | 'source'
  | 'status'
  | 'isConditional'
  | 'conditionalDueAt'
  | 'customerName'
  | 'cancelReason'
  | 'totalCents'
  | 'paidCents'
  | 'paymentStatus'
  | 'publicUrl'
>;

/** Tells the customer how the order stands, in the words that the shop would use. */
export function orderStatusMessage(
  order: MessagedOrder,
  storeName: string,
  { pickupAddress = '' } = {},
): string {
  const lines = isLent(order)
    ? conditionalReminder(order, storeName)
    : statusNews(order, storeName, pickupAddress);
  if (order.source === 'catalog' && order.publicUrl)
    lines.push('', `Acompanhe: ${order.publicUrl}`);
  return lines.join('\n');
}

function greeting({ customerName }: Pick<MessagedOrder, 'customerName'>): string {
  const name = firstName(customerName);
  return name ? `Olá, ${name}!` : 'Olá!';
}

function conditionalReminder(order: MessagedOrder, storeName: string): string[] {
  const number = formatOrderNumber(order.number);
  return [
    `${greeting(order)} Aqui é da ${storeName}. 😊`,
    order.conditionalDueAt
      ? `Passando para lembrar da sua condicional ${number}: combinamos a devolução até ${formatDate(order.conditionalDueAt)}.`
      : `Passando para lembrar da sua condicional ${number}. Me avisa quando puder devolver as peças que não ficou?`,
  ];
}

function statusNews(order: MessagedOrder, storeName: string, pickupAddress: string): string[] {
  const number = formatOrderNumber(order.number);
  const news = {
    open: `Recebemos o seu pedido ${number} na ${storeName}. Já já confirmamos, tá? 😊`,
    confirmed: `Seu pedido ${number} na ${storeName} foi confirmado! ✅ Assim que estiver pronto eu te aviso.`,
    in_progress: `Seu pedido ${number} já está sendo preparado com carinho. 💚`,
    ready: `Seu pedido ${number} está pronto para retirada! 🛍️`,
    shipped: `Seu pedido ${number} saiu para entrega! 🚚`,
    completed: `Obrigado pela compra na ${storeName}! 💚 Qualquer dúvida sobre o pedido ${number}, é só chamar.`,
    canceled: `O seu pedido ${number} na ${storeName} foi cancelado.${order.cancelReason ? ` Motivo: ${order.cancelReason}.` : ''}`,
  }[order.status];

  const lines = [`${greeting(order)} ${news}`];
  if (order.status === 'ready' && pickupAddress) lines.push(`Endereço: ${pickupAddress}`);
  const due = askedFor(order);
  if (due > 0) lines.push(`Valor a pagar: ${formatMoney(due)}.`);
  return lines;
}

/** The order as a message, from its goods to its address. WhatsApp prints *this* in bold. */
export function orderSummaryText(order: Order, storeName: string): string {
  const kind = orderKindLabel(order);
  const discountCents = order.discountCents + order.couponDiscountCents;
  const due = askedFor(order);
  const lines = [`*${kind} ${formatOrderNumber(order.number)} · ${storeName}*`];
  // Nobody should take it for the proof of a purchase.
  if (order.status === 'canceled') lines.push('*** CANCELADO ***');
  if (order.customerName) lines.push(`Cliente: ${order.customerName}`);
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt);
  if (returnBy) lines.push(returnBy);
  lines.push('', ...order.items.flatMap(keptItemLine), '');
  if (discountCents > 0) lines.push(`Descontos: -${formatMoney(discountCents)}`);
  if (order.deliveryFeeCents > 0) lines.push(`Entrega: ${formatMoney(order.deliveryFeeCents)}`);
  lines.push(`*Total: ${formatMoney(order.totalCents)}*`);
  if (due > 0) lines.push(`Falta pagar: ${formatMoney(due)}`);
  if (order.deliveryType !== 'none') {
    lines.push(`Entrega: ${deliveryTypeLabels[order.deliveryType]}`);
  }
  if (order.publicUrl) {
    lines.push('', `${kind === 'Venda' ? 'Ver recibo' : 'Ver pedido'}: ${order.publicUrl}`);
  }
  return lines.join('\n');
}

/** One line of goods, none for an item that came back whole. */
export function keptItemLine(item: OrderItem): string[] {
  const kept = roundQty(item.quantity - item.returnedQty);
  if (kept <= 0) return [];
  const variant = item.variantName ? ` (${item.variantName})` : '';
  return [
    `• ${amountLabel(kept, item.unit)} ${item.name}${variant}: ${formatMoney(item.totalCents)}`,
  ];
}
