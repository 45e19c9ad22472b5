import { formatOrderNumber } from '../format/contact.ts';
import { formatMoney } from '../format/money.ts';

/** Asked when a cart that was sold comes again with other contents. A sale that waits on a device has no number yet. */
export function changedSaleQuestion(totalCents: number, number?: number): string {
  const total = formatMoney(totalCents);
  const sale = number === undefined ? total : `${formatOrderNumber(number)}, ${total}`;
  return `Esta venda já foi registrada (${sale}). É outra venda?`;
}
