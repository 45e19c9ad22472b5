import { computeSaleTotals, inPieces, roundQty, type SaleTotals, sumOf } from '@torvi/contracts';
import { useMemo } from 'react';
import { type CartLine, chargedDeliveryFeeCents } from './sale.ts';
import { useCartStore } from './useCartStore.ts';

/** Calculates the totals of the cart with the same function that the server uses. */
export function useCartTotals(surchargePercent = 0): SaleTotals {
  const lines = useCartStore((cart) => cart.lines);
  const discount = useCartStore((cart) => cart.discount);
  const couponDiscountCents = useCartStore((cart) => cart.couponDiscountCents);
  const deliveryFeeCents = useCartStore(chargedDeliveryFeeCents);

  return useMemo(
    () =>
      computeSaleTotals({
        lines,
        discount,
        couponDiscountCents,
        deliveryFeeCents,
        surchargePercent,
      }),
    [lines, discount, couponDiscountCents, deliveryFeeCents, surchargePercent],
  );
}

/** Counts the items. A line sold by weight or measure counts as 1, so 2 pieces and 0.35 kg make 3. */
export function cartItemsCount(lines: readonly Pick<CartLine, 'quantity' | 'unit'>[]): number {
  return roundQty(sumOf(lines, ({ quantity, unit }) => inPieces(quantity, unit)));
}
