import {
  keptTotals,
  lineTotalCents,
  type Order,
  type OrderItem,
  roundQty,
  sumByUnit,
  sumOf,
} from '@torvi/contracts';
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

export const returnedGoods = (items: readonly OrderItem[], returned: Returned) =>
  sumByUnit(items.map(({ id, unit }) => ({ quantity: returned[id] ?? 0, unit })));

interface Taken {
  quantity: number;
  /** None of goods that the shop has not registered. */
  priceCents: number | null;
}

/** How much more, or less, the pieces of a swap cost than those that came back, where all prices are known. */
export function swapDifferenceCents(
  items: readonly OrderItem[],
  returned: Returned,
  taken: readonly Taken[],
): number {
  if (taken.length === 0 || taken.some(({ priceCents }) => priceCents === null)) return 0;
  const takenCents = sumOf(taken, (each) => lineTotalCents(each.quantity, each.priceCents ?? 0));
  const backCents = sumOf(items, (item) =>
    lineTotalCents(returned[item.id] ?? 0, item.unitPriceCents),
  );
  return takenCents - backCents;
}

/** What the customer keeps of a lent bag, and what she pays for it. */
export function closingOf(order: Order, returned: Returned) {
  const items = openItems(order);
  const kept = items.flatMap((item) => {
    const quantity = roundQty(remainingQty(item) - (returned[item.id] ?? 0));
    return quantity > 0 ? [{ ...item, quantity }] : [];
  });
  const { totalCents, discountCents, couponDiscountCents } = keptTotals(order, kept);
  return {
    keptGoods: sumByUnit(kept),
    returnedGoods: returnedGoods(items, returned),
    amountCents: kept.length === 0 ? 0 : totalCents,
    discountCents: discountCents + couponDiscountCents,
  };
}
