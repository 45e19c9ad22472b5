import { roundHalfUp } from '../format/numbers.ts';
import { lineTotalCents } from '../sales/totals.ts';

interface DiscountedSale {
  subtotalCents: number;
  discountCents: number;
  couponDiscountCents: number;
}

interface ReturnedLine {
  quantity: number;
  unitPriceCents: number;
}

/**
 * What returned pieces are worth: each line less its share of the sale's discounts. Service charge and
 * delivery are not given back.
 */
export function returnRefundCents(sale: DiscountedSale, returned: readonly ReturnedLine[]): number {
  const { subtotalCents, discountCents, couponDiscountCents } = sale;
  const share = subtotalCents > 0 ? 1 - (discountCents + couponDiscountCents) / subtotalCents : 1;
  return returned.reduce(
    (sum, line) => sum + roundHalfUp(lineTotalCents(line.quantity, line.unitPriceCents) * share),
    0,
  );
}
