/*
 * Splits the open items of an order into kept and returned goods, and lets `keptTotals` price the
 * kept part.
 */
import { keptTotals, type Order, remainingQty, roundQty, sumByUnit } from '@torvi/contracts';
import { openItems, type ReturnedQuantities, returnedGoods } from '../returns/returned.ts';

/** Calculates which pieces of a conditional the customer keeps, and what she pays for them. */
export function closingTotals(order: Order, returned: ReturnedQuantities) {
  const items = openItems(order);
  const kept = items.flatMap((item) => {
    // An item missing from `returned` is kept whole; rounding removes floating-point residue from
    // fractional quantities.
    const quantity = roundQty(remainingQty(item) - (returned[item.id] ?? 0));
    return quantity > 0 ? [{ ...item, quantity }] : [];
  });
  const { totalCents, discountCents, couponDiscountCents } = keptTotals(order, kept);
  // With nothing kept the amount is zero, whatever the delivery fee.
  return {
    keptGoods: sumByUnit(kept),
    returnedGoods: returnedGoods(items, returned),
    amountCents: kept.length === 0 ? 0 : totalCents,
    discountCents: discountCents + couponDiscountCents,
  };
}
