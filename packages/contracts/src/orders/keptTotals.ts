import { roundHalfUp } from '../format/numbers.ts';
import { computeSaleTotals, type SaleLine, type SaleTotals } from '../sales/totals.ts';

type LentBag = Pick<
  SaleTotals,
  'subtotalCents' | 'discountCents' | 'couponDiscountCents' | 'deliveryFeeCents'
>;

/**
 * What a customer pays for the pieces that she keeps of a lent bag: each has its share of the discount and the coupon
 * that the bag was lent with.
 */
export function keptTotals(bag: LentBag, kept: readonly SaleLine[]): SaleTotals {
  const { subtotalCents } = computeSaleTotals({ lines: kept });
  const shareOf = (cents: number) =>
    bag.subtotalCents > 0 ? roundHalfUp((cents * subtotalCents) / bag.subtotalCents) : 0;
  return computeSaleTotals({
    lines: kept,
    discount: { type: 'fixed', value: shareOf(bag.discountCents) },
    couponDiscountCents: shareOf(bag.couponDiscountCents),
    deliveryFeeCents: bag.deliveryFeeCents,
  });
}
