import { formatMoney, joined, posGoodsName, quantityPrefix } from '@torvi/contracts';
import type { CartCustomer, CartLine } from '../cart/sale.ts';

export interface AnnouncedSale {
  lines: readonly CartLine[];
  customer: CartCustomer | null;
  totalCents: number;
}

/**
 * Describes for screen readers what has changed in the sale. Removed lines are left out, because the undo message
 * mentions them.
 *
 * `steppedKey`: key of the line whose plus or minus button has the focus. This line is left out too, because the button
 * announces the new quantity.
 */
export function saleAnnouncement(
  before: AnnouncedSale,
  now: AnnouncedSale,
  steppedKey?: string,
): string {
  const { lines, customer, totalCents } = now;
  const known = new Map(before.lines.map(({ key, quantity }) => [key, quantity]));
  const changed = lines
    .filter(({ key, quantity }) => known.get(key) !== quantity && key !== steppedKey)
    .map((line) => `${quantityPrefix(line.quantity, line.unit)} ${posGoodsName(line)}`);
  return joined(' ', [
    changed.length > 0 && `Na venda: ${changed.join(', ')}.`,
    customer?.id !== before.customer?.id &&
      (customer ? `Cliente: ${customer.name}.` : 'Sem cliente.'),
    lines.length > 0 && totalCents !== before.totalCents && `Total ${formatMoney(totalCents)}.`,
  ]);
}
