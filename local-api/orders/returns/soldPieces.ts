import {
  keptLineCents,
  keptTotals,
  lineTotalCents,
  returnRefundCents,
  roundQty,
  type SaleTotals,
  splitByWeight,
  sumOf,
} from '@torvi/contracts';
import type { StoredOrder, StoredOrderItem } from '../StoredOrder.ts';

// What a sale counts for after pieces of it came back, the same in every list, report and statement.

/** Pieces that were only swapped for others stay sold. */
export const soldQtyOf = ({ quantity, returnedQty, swappedQty = 0 }: StoredOrderItem): number =>
  roundQty(quantity - returnedQty + swappedQty);

/** What returned pieces had been sold for, whether or not that was paid. */
export const returnedCentsOf = ({ returnedCents, refundedCents }: StoredOrder): number =>
  returnedCents ?? refundedCents;

export const soldCentsOf = (order: StoredOrder): number =>
  order.totalCents - returnedCentsOf(order);

/** What was charged for the goods that she kept, without delivery and service charge. */
export const goodsCentsOf = (order: StoredOrder): number =>
  order.subtotalCents - order.discountCents - order.couponDiscountCents - returnedCentsOf(order);

/** What was taken off the price of those. */
export const keptDiscountsOf = (
  order: StoredOrder,
): Pick<SaleTotals, 'itemsDiscountCents' | 'discountCents' | 'couponDiscountCents'> =>
  returnedCentsOf(order) > 0 ? keptTotals(order, soldPieces(order)) : order;

export const soldPieces = ({ items }: Pick<StoredOrder, 'items'>): StoredOrderItem[] =>
  items.map((item) => {
    const quantity = soldQtyOf(item);
    const returnedQty = roundQty(item.quantity - quantity);
    return { ...item, quantity, totalCents: keptLineCents({ ...item, returnedQty }) };
  });

/** The price of kept goods line by line: each bears its share of the discounts, and together they are the whole. */
export const goodsCentsByItem = (order: StoredOrder): number[] =>
  splitByWeight(
    goodsCentsOf(order),
    soldPieces(order).map((item) => returnRefundCents(order, [item])),
  );

/** What the goods that she kept had cost, as far as it is known. */
export const costCentsOf = ({ items }: Pick<StoredOrder, 'items'>): number =>
  sumOf(items, (item) => lineTotalCents(soldQtyOf(item), item.unitCostCents ?? 0));

/** A sale of which the customer kept nothing is none, though the shop may have kept the delivery fee. */
export const isUndone = ({ items }: Pick<StoredOrder, 'items'>): boolean =>
  items.every((item) => soldQtyOf(item) <= 0);
