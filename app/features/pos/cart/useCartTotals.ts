import { computeSaleTotals, roundQty, type SaleTotals } from '@torvi/contracts';
import { useMemo } from 'react';
import { type CartLine, chargedDeliveryFee } from './sale.ts';
import { useCartStore } from './useCartStore.ts';

/** What the sale costs so far, by the rule that the server applies to it too. */
export function useCartTotals(surchargePercent = 0): SaleTotals {
  const lines = useCartStore((cart) => cart.lines);
  const discount = useCartStore((cart) => cart.discount);
  const couponDiscountCents = useCartStore((cart) => cart.couponDiscountCents);
  const deliveryFeeCents = useCartStore(chargedDeliveryFee);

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

/** 2 pieces and 0.35 kg count 2.35. */
export function cartItemsCount(lines: readonly Pick<CartLine, 'quantity'>[]): number {
  return roundQty(lines.reduce((count, { quantity }) => count + quantity, 0));
}
