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
 * Calculates the refund for returned pieces: their price minus their share of the sale's discounts and coupon. Service
 * charge and delivery fee aren't refunded.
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
