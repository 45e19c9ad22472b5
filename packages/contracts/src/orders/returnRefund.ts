import { roundHalfUp } from '../format/numbers.ts';
import { sumOf } from '../lists/sumOf.ts';

interface DiscountedSale {
  subtotalCents: number;
  discountCents: number;
  couponDiscountCents: number;
}

interface ReturnedLine {
  totalCents: number;
  couponShare?: number | undefined;
}

/**
 * What returned pieces are worth: each line less its share of the sale's discounts, and what a coupon took off
 * that very line. Service charge and delivery are not given back.
 */
export function returnRefundCents(sale: DiscountedSale, returned: readonly ReturnedLine[]): number {
  const { subtotalCents, discountCents, couponDiscountCents } = sale;
  const shareOf = (cents: number) => (subtotalCents > 0 ? cents / subtotalCents : 0);
  return sumOf(returned, ({ totalCents, couponShare }) => {
    const taken =
      couponShare === undefined
        ? shareOf(discountCents + couponDiscountCents)
        : Math.min(1, shareOf(discountCents) + couponShare);
    return roundHalfUp(totalCents * (1 - taken));
  });
}
