import { formatDateTime, formatOrderNumber, isLent, type ReceiptData } from '@torvi/contracts';
import { orderKindLabel, requestedCents, returnByText } from '../shared/orderFacts.ts';
import { itemAndTotalLines, type Sender } from '../shared/orderMessages.ts';

/** Returns the receipt as a WhatsApp message. Text between asterisks appears in bold. */
export function receiptWhatsappText(
  { order, store, settings, pix }: ReceiptData,
  sender: Sender,
): string {
  const kind = orderKindLabel(order);
  const title = kind === 'Venda' ? 'Recibo' : kind;
  const lines = [`*${title} ${formatOrderNumber(order.number)} · ${store.name}*`];
  // Prevents the receipt of a canceled sale from being used as proof of purchase.
  if (order.status === 'canceled') lines.push('*** CANCELADO ***');
  lines.push(formatDateTime(order.completedAt ?? order.createdAt, sender.timezone));
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt, sender.timezone);
  if (returnBy) lines.push(returnBy);
  lines.push('', ...itemAndTotalLines(order, sender));
  if (pix && requestedCents(order) > 0) lines.push('', 'Pix copia e cola:', pix.payload);
  if (order.publicUrl) lines.push('', `Ver recibo: ${order.publicUrl}`);
  if (settings.footerText) lines.push('', settings.footerText);
  return lines.join('\n');
}
