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

// Figures of a sale without its returned pieces. All lists, reports and statements use these functions.

/** Returns the sold quantity without returned pieces. Pieces exchanged for the same goods still count as sold. */
export const soldQtyOf = ({ quantity, returnedQty, swappedQty = 0 }: StoredOrderItem): number =>
  roundQty(quantity - returnedQty + swappedQty);

/** Returns the price that the returned pieces were sold for, whether it was paid or not. */
export const returnedCentsOf = ({ returnedCents, refundedCents }: StoredOrder): number =>
  returnedCents ?? refundedCents;

export const soldCentsOf = (order: StoredOrder): number =>
  order.totalCents - returnedCentsOf(order);

/** Returns the price of the goods that the customer kept, after discounts, without delivery fee and service charge. */
export const soldGoodsCentsOf = (order: StoredOrder): number =>
  order.subtotalCents - order.discountCents - order.couponDiscountCents - returnedCentsOf(order);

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

/**
 * Returns, for each item, the price of the goods that the customer kept, after discounts. The sum equals
 * `soldGoodsCentsOf`.
 */
export const soldGoodsCentsByItem = (order: StoredOrder): number[] =>
  splitByWeight(
    soldGoodsCentsOf(order),
    soldPieces(order).map((item) => returnRefundCents(order, [item])),
  );

/** Returns the cost of the goods that the customer kept. Items without a known cost count as 0. */
export const soldCostCentsOf = ({ items }: Pick<StoredOrder, 'items'>): number =>
  sumOf(items, (item) => lineTotalCents(soldQtyOf(item), item.unitCostCents ?? 0));

/**
 * Tells whether all pieces were returned. Such an order no longer counts as a sale, even if the store kept the delivery
 * fee.
 */
export const isUndone = ({ items }: Pick<StoredOrder, 'items'>): boolean =>
  items.every((item) => soldQtyOf(item) <= 0);
