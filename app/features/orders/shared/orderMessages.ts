import {
  awaitsFreight,
  type Company,
  type DeliveryAddress,
  deliveryTypeLabels,
  formatDate,
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  formatStoreAddress,
  goodsName,
  greeting,
  isLent,
  keptLineCents,
  type Order,
  type OrderItem,
  type OrderListItem,
  paymentName,
  paymentsInForce,
  quantityPrefix,
  remainingQty,
  storeNameWithNoun,
  withFinalPeriod,
} from '@torvi/contracts';
import { keptSums } from './keptSums.ts';
import {
  amountDue,
  isOnlinePaymentRequested,
  orderKindLabel,
  requestedCents,
  returnByText,
} from './orderFacts.ts';

type MessagedOrder = Pick<
  OrderListItem,
  | 'number'
  | 'source'
  | 'status'
  | 'isConditional'
  | 'conditionalDueAt'
  | 'customerName'
  | 'cancelReason'
  | 'isUndone'
  | 'totalCents'
  | 'paidCents'
  | 'dueCents'
  | 'paymentStatus'
  | 'payOnline'
  | 'paymentExpiresAt'
  | 'pendingCharge'
  | 'shippingQuote'
  | 'publicUrl'
>;

const freightNews = 'O frete ainda vamos combinar.';

/** Returns a message to the customer about the status of her order. */
export function orderStatusMessage(order: MessagedOrder, store: Sender): string {
  const lines = isLent(order) ? conditionalReminder(order, store) : statusNews(order, store);
  if (order.source === 'catalog' && order.publicUrl)
    lines.push('', `Acompanhe: ${order.publicUrl}`);
  return lines.join('\n');
}

function conditionalReminder(order: MessagedOrder, { name, timezone }: Sender): string[] {
  const number = formatOrderNumber(order.number);
  return [
    `${greeting(order.customerName)} Aqui é da ${storeNameWithNoun(name)}. 😊`,
    order.conditionalDueAt
      ? `Passando para lembrar da sua condicional ${number}: combinamos a devolução até ${formatDate(order.conditionalDueAt, timezone)}.`
      : `Passando para lembrar da sua condicional ${number}. Me avisa quando puder devolver as peças que não quiser?`,
  ];
}

function statusNews(order: MessagedOrder, store: Sender): string[] {
  const number = formatOrderNumber(order.number);
  const { name: storeName, timezone } = store;
  if (order.paymentStatus === 'refunded' && amountDue(order) > 0) {
    // The payment was returned by the store or by the customer's bank. Store and customer have to agree on what happens
    // next.
    return [
      `${greeting(order.customerName)} O pagamento do seu pedido ${number} na ${storeNameWithNoun(storeName)} foi devolvido para você. Vamos combinar como fica?`,
    ];
  }
  if (order.status === 'canceled' && order.isConditional && order.isUndone) {
    return [
      `${greeting(order.customerName)} Sua condicional ${number} na ${storeNameWithNoun(storeName)} está encerrada, e você não deve nada por ela. Obrigado! 💚`,
    ];
  }
  const deadline = paymentDeadline(order);
  const news = {
    open: deadline
      ? `Recebemos o seu pedido ${number} na ${storeNameWithNoun(storeName)} 😊 ${paymentRequest(deadline, timezone)}.`
      : `Recebemos o seu pedido ${number} na ${storeNameWithNoun(storeName)}. Já já confirmamos, tá? 😊`,
    confirmed: `Seu pedido ${number} na ${storeNameWithNoun(storeName)} foi confirmado! ✅ Assim que estiver pronto eu te aviso.`,
    in_progress: `Seu pedido ${number} já está sendo preparado com carinho. 💚`,
    ready: `Seu pedido ${number} está pronto para retirada! 🛍️`,
    shipped: `Seu pedido ${number} saiu para entrega! 🚚`,
    completed: `Obrigado pela compra na ${storeNameWithNoun(storeName)}! 💚 Qualquer dúvida sobre o pedido ${number}, é só chamar.`,
    canceled: `O seu pedido ${number} na ${storeNameWithNoun(storeName)} foi cancelado.${order.cancelReason ? ` Motivo: ${withFinalPeriod(order.cancelReason)}` : ''}`,
  }[order.status];

  const lines = [`${greeting(order.customerName)} ${news}`];
  const pickupAddress = store.settings.delivery.pickup.address || formatStoreAddress(store);
  if (order.status === 'ready' && pickupAddress) lines.push(`Endereço: ${pickupAddress}`);
  const due = requestedCents(order);
  if (due > 0) lines.push(`Valor a pagar: ${formatMoney(due)}.`);
  if (awaitsFreight(order)) lines.push(freightNews);
  return lines;
}

/**
 * Returns the deadline for paying a new order online. The order is canceled afterwards. Null: there is no deadline, it
 * has passed, or the customer has a boleto, which may be paid later.
 */
export function paymentDeadline(order: MessagedOrder): string | null {
  const { status, paymentExpiresAt, pendingCharge } = order;
  const isAwaited =
    status === 'open' && isOnlinePaymentRequested(order) && pendingCharge?.method !== 'boleto';
  const isAhead = paymentExpiresAt !== null && Date.parse(paymentExpiresAt) > Date.now();
  return isAwaited && isAhead ? paymentExpiresAt : null;
}

const paymentRequest = (deadline: string, timezone: string, amount = '') =>
  `Para confirmar, falta só o pagamento ${amount}pelo link, até ${formatDateTime(deadline, timezone)}`;

/**
 * Returns a message with the delivery fee and payment deadline for a customer who pays online. If the order has no
 * deadline any more, returns a message about its status instead.
 */
export function freightMessage(order: Order, store: Sender): string {
  const deadline = paymentDeadline(order);
  if (!deadline) return orderStatusMessage(order, store);
  const { customerName, number, deliveryFeeCents: feeCents, publicUrl } = order;
  const freight = feeCents > 0 ? `ficou em ${formatMoney(feeCents)}` : 'é grátis';
  const amount = `de ${formatMoney(requestedCents(order))} `;
  return [
    `${greeting(customerName)} O frete do seu pedido ${formatOrderNumber(number)} na ${storeNameWithNoun(store.name)} ${freight}. 😊`,
    `${paymentRequest(deadline, store.timezone, amount)}: ${publicUrl}`,
  ].join('\n');
}

/** Store in whose name a message is written. */
export type Sender = Pick<Company, 'name' | 'timezone' | 'settings'> & Partial<DeliveryAddress>;

/** Returns an order as a WhatsApp message, with items, totals and link. Text between asterisks appears in bold. */
export function orderSummaryText(order: Order, store: Sender): string {
  const kind = orderKindLabel(order);
  const lines = [`*${kind} ${formatOrderNumber(order.number)} · ${store.name}*`];
  // Prevents the message about a canceled order from being used as proof of purchase.
  if (order.status === 'canceled') lines.push('*** CANCELADO ***');
  if (order.customerName) lines.push(`Cliente: ${order.customerName}`);
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt, store.timezone);
  if (returnBy) lines.push(returnBy);
  lines.push('', ...itemAndTotalLines(order, store));
  if (order.deliveryType !== 'none') {
    lines.push(`Entrega: ${deliveryTypeLabels[order.deliveryType]}`);
  }
  if (order.publicUrl) {
    lines.push('', `${kind === 'Venda' ? 'Ver recibo' : 'Ver pedido'}: ${order.publicUrl}`);
  }
  return lines.join('\n');
}

/** Returns the lines of a message from the items to the amount that is still due. Returned pieces are left out. */
export function itemAndTotalLines(order: Order, { settings }: Sender): string[] {
  const { byCouponCents, byDiscountCents, totalCents } = keptSums(order);
  const { surchargeCents, deliveryFeeCents, refundedCents = 0, changeCents } = order;
  const payments = paymentsInForce(order).map(
    (payment) => `${paymentName(payment)} ${formatMoney(payment.amountCents)}`,
  );
  const row = (label: string, cents: number, sign = '') =>
    cents > 0 ? [`${label}: ${sign}${formatMoney(cents)}`] : [];
  return [
    ...order.items.flatMap(keptItemLine),
    '',
    ...row('Descontos', byCouponCents + byDiscountCents, '-'),
    ...row(settings.sales.surchargeLabel || 'Taxa de serviço', surchargeCents),
    ...row('Entrega', deliveryFeeCents),
    `*Total: ${formatMoney(totalCents)}*`,
    ...(payments.length > 0 ? [`Pagamento: ${payments.join(' + ')}`] : []),
    ...row('Devolvido', refundedCents),
    ...row('Troco', changeCents),
    ...row('Falta pagar', requestedCents(order)),
    ...(awaitsFreight(order) ? [freightNews] : []),
  ];
}

/** Returns the line for an item, without returned pieces. Empty: all pieces were returned. */
function keptItemLine(item: OrderItem): string[] {
  const kept = remainingQty(item);
  if (kept <= 0) return [];
  const goods = `${quantityPrefix(kept, item.unit)} ${goodsName(item)}`;
  return [`• ${goods}: ${formatMoney(keptLineCents(item))}`];
}
