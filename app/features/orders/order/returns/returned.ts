import {
  computeSwapPrices,
  type Order,
  type OrderItem,
  remainingQty,
  returnedPartOf,
  sumByUnit,
} from '@torvi/contracts';

/** Quantities that are being returned now, by the id of the order item. */
export type ReturnedQuantities = Readonly<Record<string, number>>;

export const openItems = ({ items }: Pick<Order, 'items'>) =>
  items.filter((item) => remainingQty(item) > 0);

export const fullReturnQuantities = (items: readonly OrderItem[]): ReturnedQuantities =>
  Object.fromEntries(items.map((item) => [item.id, remainingQty(item)]));

export const returnedItemsToSend = (items: readonly OrderItem[], returned: ReturnedQuantities) =>
  items.flatMap(({ id }) => {
    const quantity = returned[id] ?? 0;
    return quantity > 0 ? [{ orderItemId: id, quantity }] : [];
  });

export const returnedGoods = (items: readonly OrderItem[], returned: ReturnedQuantities) =>
  sumByUnit(items.map(({ id, unit }) => ({ quantity: returned[id] ?? 0, unit })));

/** Returns the price of the pieces taken in an exchange minus that of the returned ones. 0 if a price is unknown. */
export function swapDifferenceCents(
  items: readonly OrderItem[],
  returned: ReturnedQuantities,
  taken: Parameters<typeof computeSwapPrices>[1],
): number {
  if (taken.length === 0) return 0;
  const back = items.map((item) => returnedPartOf(item, returned[item.id] ?? 0));
  return computeSwapPrices(back, taken).differenceCents;
}
