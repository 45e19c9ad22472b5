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

/**
 * A line that the customer keeps. `couponShare` is only set if the coupon was valid for some of the goods, not for all.
 */
type KeptLine = SaleLine & { couponShare?: number | undefined };

/**
 * Calculates what a customer pays for a *condicional*: she took pieces home to try them on, and keeps some of them. The
 * discount is spread over all pieces in proportion to their prices. A coupon for only some of the goods reduces only
 * the prices of these goods.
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
 * Returns the price of the pieces that weren't returned. It is limited to the item's total, because the unit price may
 * have been rounded up.
 */
export const keptLineCents = (item: SoldItem): number =>
  item.returnedQty > 0
    ? Math.min(item.totalCents, lineTotalCents(remainingQty(item), item.unitPriceCents))
    : item.totalCents;

/**
 * Returns a line for the pieces that are being returned. Its `totalCents` is the difference between the item's price
 * before and after the return, so that no cent is lost by rounding.
 */
export function returnedPartOf<Item extends SoldItem>(item: Item, quantity: number): Item {
  const after = { ...item, returnedQty: roundQty(item.returnedQty + quantity) };
  return { ...item, quantity, totalCents: keptLineCents(item) - keptLineCents(after) };
}
