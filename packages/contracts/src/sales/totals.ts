import { percentOf } from '../format/money.ts';
import { roundHalfUp } from '../format/numbers.ts';
import { roundQty } from '../format/quantities.ts';
import { sumOf } from '../lists/sumOf.ts';

export interface SaleLine {
  /** Quantity, which may have decimals, as in 0.35 kg. */
  quantity: number;
  /** Usual unit price, before a promotion and before the seller changed it. */
  listPriceCents: number;
  /** Unit price that the customer pays. */
  unitPriceCents: number;
  unitCostCents?: number | null | undefined;
}

export interface SaleDiscount {
  type: 'percent' | 'fixed';
  /** Percentage, or amount in cents for `fixed`. */
  value: number;
}

interface SaleTotalsInput {
  lines: readonly SaleLine[];
  discount?: SaleDiscount | null | undefined;
  couponDiscountCents?: number | undefined;
  deliveryFeeCents?: number | undefined;
  /** The store's service charge, in percent of the price of the goods after all discounts. */
  surchargePercent?: number | undefined;
}

export interface SaleTotals {
  grossCents: number;
  /**
   * Difference between the usual prices and the charged prices of all items. Charged prices are lower during a
   * promotion, or if the seller lowered them.
   */
  itemsDiscountCents: number;
  subtotalCents: number;
  /** Discount on the whole sale. Like `couponDiscountCents`, never more than the amount that was left to pay. */
  discountCents: number;
  couponDiscountCents: number;
  deliveryFeeCents: number;
  surchargeCents: number;
  totalCents: number;
  costTotalCents: number;
  itemsCount: number;
}

/** Adds up all discounts of a sale: on its items, on the whole sale and by coupon. */
export const sumDiscountCents = (
  sale: Pick<SaleTotals, 'itemsDiscountCents' | 'discountCents' | 'couponDiscountCents'>,
): number => sale.itemsDiscountCents + sale.discountCents + sale.couponDiscountCents;

/** Calculates the price of a line, rounded to the cent: 0.35 kg at R$ 12,90 is R$ 4,52. */
export function lineTotalCents(quantity: number, unitCents: number): number {
  const thousandths = roundHalfUp(quantity * 1000);
  return roundHalfUp((thousandths * unitCents) / 1000);
}

/** Calculates all totals of a sale. App and server both use this function, so that they always agree. */
export function computeSaleTotals(input: SaleTotalsInput): SaleTotals {
  const sumBy = (unitCents: (line: SaleLine) => number) =>
    sumOf(input.lines, (line) => lineTotalCents(line.quantity, unitCents(line)));

  const grossCents = sumBy((line) => line.listPriceCents);
  const subtotalCents = sumBy((line) => line.unitPriceCents);
  const costTotalCents = sumBy((line) => line.unitCostCents ?? 0);

  const discountCents = Math.min(saleDiscountCents(input.discount, subtotalCents), subtotalCents);
  const couponDiscountCents = Math.min(
    Math.max(input.couponDiscountCents ?? 0, 0),
    subtotalCents - discountCents,
  );
  const deliveryFeeCents = Math.max(input.deliveryFeeCents ?? 0, 0);

  // The service charge is calculated after discounts, and not on the delivery fee.
  const goodsCents = subtotalCents - discountCents - couponDiscountCents;
  const surchargeCents = percentOf(goodsCents, input.surchargePercent ?? 0);

  return {
    grossCents,
    itemsDiscountCents: Math.max(grossCents - subtotalCents, 0),
    subtotalCents,
    discountCents,
    couponDiscountCents,
    deliveryFeeCents,
    surchargeCents,
    totalCents: Math.max(goodsCents + surchargeCents + deliveryFeeCents, 0),
    costTotalCents,
    itemsCount: roundQty(sumOf(input.lines, (line) => line.quantity)),
  };
}

function saleDiscountCents(
  discount: SaleDiscount | null | undefined,
  subtotalCents: number,
): number {
  if (!discount) return 0;
  if (discount.type === 'fixed') return Math.max(roundHalfUp(discount.value), 0);
  return percentOf(subtotalCents, Math.min(Math.max(discount.value, 0), 100));
}
