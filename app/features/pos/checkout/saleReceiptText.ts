import {
  amountLabel,
  discountsOf,
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  isLent,
  type Order,
  type OrderItem,
  paymentMethodLabels,
} from '@torvi/contracts';
import { returnByText } from '#features/orders/shared/orderFacts.ts';

/** The receipt that a customer gets by WhatsApp, which prints *this* in bold. */
export function saleReceiptText(order: Order, storeName: string): string {
  const when = formatDateTime(order.completedAt ?? order.createdAt);
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt);
  const lines = [
    `*${storeName}*`,
    `${isLent(order) ? 'Condicional' : 'Recibo da venda'} ${formatOrderNumber(order.number)} · ${when}`,
    ...(returnBy ? [returnBy] : []),
    '',
    ...order.items.map(itemLine),
    '',
  ];
  const discountsCents = discountsOf(order);
  if (discountsCents !== 0) lines.push(`Descontos: -${formatMoney(discountsCents)}`);
  if (order.deliveryFeeCents !== 0) lines.push(`Entrega: ${formatMoney(order.deliveryFeeCents)}`);
  lines.push(`*Total: ${formatMoney(order.totalCents)}*`);

  const payments = order.payments
    .filter(({ canceledAt }) => canceledAt === null)
    .map(
      ({ label, method, amountCents }) =>
        `${label ?? paymentMethodLabels[method]} ${formatMoney(amountCents)}`,
    );
  if (payments.length > 0) lines.push(`Pagamento: ${payments.join(' + ')}`);
  if (order.changeCents !== 0) lines.push(`Troco: ${formatMoney(order.changeCents)}`);
  lines.push(
    '',
    'Obrigado pela preferência! 💚',
    `${isLent(order) ? 'Acompanhe' : 'Recibo'}: ${order.publicUrl}`,
  );
  return lines.join('\n');
}

function itemLine({ quantity, unit, name, variantName, totalCents }: OrderItem): string {
  const variant = variantName ? ` (${variantName})` : '';
  return `• ${amountLabel(quantity, unit)} ${name}${variant}: ${formatMoney(totalCents)}`;
}
