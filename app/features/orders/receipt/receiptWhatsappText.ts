import {
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  isLent,
  type ReceiptData,
} from '@torvi/contracts';
import { askedFor, orderKindLabel, returnByText } from '../shared/orderFacts.ts';
import { keptItemLine } from '../shared/orderMessages.ts';
import { paymentName, paymentsInForce } from '../shared/paymentsInForce.ts';

/** The receipt as a message. WhatsApp prints *this* in bold. */
export function receiptWhatsappText({ order, store, settings, pix }: ReceiptData): string {
  const kind = orderKindLabel(order);
  const title = kind === 'Venda' ? 'Recibo' : kind;
  const lines = [`*${title} ${formatOrderNumber(order.number)} · ${store.name}*`];
  // Nobody should take it for the proof of a purchase.
  if (order.status === 'canceled') lines.push('*** CANCELADO ***');
  lines.push(formatDateTime(order.completedAt ?? order.createdAt));
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt);
  if (returnBy) lines.push(returnBy);
  lines.push('');
  lines.push(...order.items.flatMap(keptItemLine), '');

  const discountCents = order.discountCents + order.couponDiscountCents;
  if (discountCents > 0) lines.push(`Descontos: -${formatMoney(discountCents)}`);
  if (order.deliveryFeeCents > 0) lines.push(`Entrega: ${formatMoney(order.deliveryFeeCents)}`);
  lines.push(`*Total: ${formatMoney(order.totalCents)}*`);

  const payments = paymentsInForce(order).map(
    (payment) => `${paymentName(payment)} ${formatMoney(payment.amountCents)}`,
  );
  if (payments.length > 0) lines.push(`Pagamento: ${payments.join(' + ')}`);

  const due = askedFor(order);
  if (due > 0) {
    lines.push(`Falta pagar: ${formatMoney(due)}`);
    if (pix) lines.push('', 'Pix copia e cola:', pix.payload);
  }
  if (order.publicUrl) lines.push('', `Ver recibo: ${order.publicUrl}`);
  if (settings.footerText) lines.push('', settings.footerText);
  return lines.join('\n');
}
