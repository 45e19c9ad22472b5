import { formatDateTime, formatOrderNumber, type Order } from '@torvi/contracts';
import { itemAndTotalLines, type Sender } from '#features/orders/shared/orderMessages.ts';

/** Builds the WhatsApp message with the receipt of a completed sale. WhatsApp shows text between asterisks in bold. */
export function saleReceiptText(order: Order, store: Sender): string {
  const when = formatDateTime(order.completedAt ?? order.createdAt, store.timezone);
  return [
    `*${store.name}*`,
    `Recibo da venda ${formatOrderNumber(order.number)} · ${when}`,
    '',
    ...itemAndTotalLines(order, store),
    '',
    'Obrigado pela preferência! 💚',
    `Recibo: ${order.publicUrl}`,
  ].join('\n');
}
