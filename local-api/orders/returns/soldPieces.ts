import {
  inWholes,
  lineTotalCents,
  type OrderItem,
  returnRefundCents,
  roundQty,
  type SaleTotals,
  sumOf,
} from '@torvi/contracts';

// What a sale counts for after pieces of it came back, the same in every list, report and statement.

export interface SoldItem extends OrderItem {
  unitCostCents: number | null;
  /** Of the returned pieces, those that the customer only swapped for others. */
  swappedQty?: number;
}

export interface SoldOrder extends SaleTotals {
  items: readonly SoldItem[];
  /** What was given back for returned pieces, of the payments in force. */
  refundedCents: number;
  /** What they had been sold for, paid or not. Orders from before it was kept have only the refund. */
  returnedCents?: number;
}

/** Pieces that were only swapped for others stay sold. */
export const soldQtyOf = ({ quantity, returnedQty, swappedQty = 0 }: SoldItem): number =>
  roundQty(quantity - returnedQty + swappedQty);

/** What returned pieces had been sold for, whether or not that was paid. */
export const returnedCentsOf = ({ returnedCents, refundedCents }: SoldOrder): number =>
  returnedCents ?? refundedCents;

export const soldCentsOf = (order: SoldOrder): number => order.totalCents - returnedCentsOf(order);

/** What was charged for the goods that she kept, without delivery and service charge. */
export const goodsCentsOf = (order: SoldOrder): number =>
  order.subtotalCents - order.discountCents - order.couponDiscountCents - returnedCentsOf(order);

/** The same line by line: each bears its share of the discounts, and together they are the whole. */
export const goodsCentsByItem = (order: SoldOrder): number[] =>
  inWholes(
    goodsCentsOf(order),
    order.items.map((item) => returnRefundCents(order, [{ ...item, quantity: soldQtyOf(item) }])),
  );

/** What the goods that she kept had cost, as far as it is known. */
export const costCentsOf = ({ items }: Pick<SoldOrder, 'items'>): number =>
  sumOf(items, (item) => lineTotalCents(soldQtyOf(item), item.unitCostCents ?? 0));

/** A sale of which the customer kept nothing is none, though the shop may have kept the delivery fee. */
export const isUndone = ({ items }: Pick<SoldOrder, 'items'>): boolean =>
  items.every((item) => soldQtyOf(item) <= 0);
