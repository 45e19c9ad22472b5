import { keptTotals, type Order, type OrderItem, roundQty } from '@torvi/contracts';
import { remainingQty } from '../../shared/orderFacts.ts';

/** How much of each item came back now, by its id. */
export type Returned = Readonly<Record<string, number>>;

export const openItems = ({ items }: Pick<Order, 'items'>) =>
  items.filter((item) => remainingQty(item) > 0);

export const allReturned = (items: readonly OrderItem[]): Returned =>
  Object.fromEntries(items.map((item) => [item.id, remainingQty(item)]));

export const returnedLines = (items: readonly OrderItem[], returned: Returned) =>
  items.flatMap(({ id }) => {
    const quantity = returned[id] ?? 0;
    return quantity > 0 ? [{ orderItemId: id, quantity }] : [];
  });

const sum = (quantities: readonly number[]) => roundQty(quantities.reduce((a, b) => a + b, 0));

/** What the customer keeps of a lent bag, and what she pays for it. */
export function closingOf(order: Order, returned: Returned) {
  const items = openItems(order);
  const kept = items.flatMap((item) => {
    const quantity = roundQty(remainingQty(item) - (returned[item.id] ?? 0));
    return quantity > 0 ? [{ ...item, quantity }] : [];
  });
  const { totalCents, discountCents, couponDiscountCents } = keptTotals(order, kept);
  return {
    keptPieces: sum(kept.map(({ quantity }) => quantity)),
    returnedPieces: sum(items.map(({ id }) => returned[id] ?? 0)),
    amountCents: kept.length === 0 ? 0 : totalCents,
    discountCents: discountCents + couponDiscountCents,
  };
}
