import {
  type Company,
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  greeting,
  type Order,
  storeNameWithNoun,
} from '@torvi/contracts';
import { amountDue } from '../../shared/orderFacts.ts';

/** Tells a customer who pays on the site what the freight is, and until when to pay. */
export function freightMessage(order: Order, { name, timezone }: Company): string {
  const { customerName, number, deliveryFeeCents: feeCents, paymentExpiresAt, publicUrl } = order;
  const freight = feeCents > 0 ? `ficou em ${formatMoney(feeCents)}` : 'é grátis';
  const due = formatMoney(amountDue(order));
  return [
    `${greeting(customerName)} O frete do seu pedido ${formatOrderNumber(number)} na ${storeNameWithNoun(name)} ${freight}. 😊`,
    `Para confirmar, falta só o pagamento de ${due} pelo link, até ${formatDateTime(paymentExpiresAt, timezone)}: ${publicUrl}`,
  ].join('\n');
}
