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

/** `couponShare` where the coupon was for some of the goods. */
type KeptLine = SaleLine & { couponShare?: number | undefined };

/**
 * What a customer pays for the pieces that she keeps of a lent bag: each has its share of the discount that the bag was
 * lent with, and what the coupon took off that very piece.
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

/** The pieces of an item that the customer still has. */
export const remainingQty = ({
  quantity,
  returnedQty,
}: Pick<OrderItem, 'quantity' | 'returnedQty'>) => roundQty(quantity - returnedQty);

type SoldItem = Pick<OrderItem, 'quantity' | 'returnedQty' | 'unitPriceCents' | 'totalCents'>;

/** A line of a receipt charges those: never more than all of them cost, whose price may have been rounded up. */
export const keptLineCents = (item: SoldItem): number =>
  item.returnedQty > 0
    ? Math.min(item.totalCents, lineTotalCents(remainingQty(item), item.unitPriceCents))
    : item.totalCents;

/** Pieces of an item that come back: they and those that stay cost together what the item did. */
export function piecesBack<Item extends SoldItem>(item: Item, quantity: number): Item {
  const after = { ...item, returnedQty: roundQty(item.returnedQty + quantity) };
  return { ...item, quantity, totalCents: keptLineCents(item) - keptLineCents(after) };
}
