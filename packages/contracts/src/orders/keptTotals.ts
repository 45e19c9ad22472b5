import { roundHalfUp } from '../format/numbers.ts';
import { roundQty } from '../format/quantities.ts';
import { sumOf } from '../lists/sumOf.ts';
import {
  computeSaleTotals,
  lineTotalCents,
  type SaleLine,
  type SaleTotals,
} from '../sales/totals.ts';
import type { OrderItem } from './order.ts';

type LentBag = Pick<
  SaleTotals,
  'subtotalCents' | 'discountCents' | 'couponDiscountCents' | 'deliveryFeeCents'
>;

/** A line that the customer keeps. `couponShare` is set if the coupon was valid for some of the goods only. */
type KeptLine = SaleLine & { couponShare?: number | undefined };

/**
 * Calculates what a customer pays for the pieces that she keeps of a conditional. Each piece gets its share of the
 * discount, according to its price. A coupon for some of the goods reduces only their prices.
 */
export function keptTotals(bag: LentBag, kept: readonly KeptLine[]): SaleTotals {
  const shareOf = (cents: number) => (bag.subtotalCents > 0 ? cents / bag.subtotalCents : 0);
  const partOf = (share: (line: KeptLine) => number) =>
    roundHalfUp(
      sumOf(kept, (line) => lineTotalCents(line.quantity, line.unitPriceCents) * share(line)),
    );
  return computeSaleTotals({
    lines: kept,
    discount: { type: 'fixed', value: partOf(() => shareOf(bag.discountCents)) },
    couponDiscountCents: partOf(
      ({ couponShare = shareOf(bag.couponDiscountCents) }) => couponShare,
    ),
    deliveryFeeCents: bag.deliveryFeeCents,
  });
}

/** Returns how many pieces of an item the customer still has. */
export const remainingQty = ({
  quantity,
  returnedQty,
}: Pick<OrderItem, 'quantity' | 'returnedQty'>) => roundQty(quantity - returnedQty);

type SoldItem = Pick<OrderItem, 'quantity' | 'returnedQty' | 'unitPriceCents' | 'totalCents'>;

/**
 * Returns the price of the pieces that weren't returned. Never more than the item's total: the unit price may have been
 * rounded up.
 */
export const keptLineCents = (item: SoldItem): number =>
  item.returnedQty > 0
    ? Math.min(item.totalCents, lineTotalCents(remainingQty(item), item.unitPriceCents))
    : item.totalCents;

/**
 * Returns a line for the pieces that are being returned, with their refund value. This value plus the price of the
 * remaining pieces is the item's price before the return.
 */
export function returnedPartOf<Item extends SoldItem>(item: Item, quantity: number): Item {
  const after = { ...item, returnedQty: roundQty(item.returnedQty + quantity) };
  return { ...item, quantity, totalCents: keptLineCents(item) - keptLineCents(after) };
}
