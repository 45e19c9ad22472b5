import { useCartStore } from '../cart/useCartStore.ts';
import { useCartTotals } from '../cart/useCartTotals.ts';
import { saleDiscountRefusal } from './saleDiscount.ts';
import { useMaxDiscountPercent } from './useMaxDiscountPercent.ts';

/**
 * Why the sale can't be charged with its discount, or nothing. What was allowed when it was given may be
 * too much once lines have been taken out.
 */
export function useSaleDiscountRefusal(): string | undefined {
  const discount = useCartStore((cart) => cart.discount);
  const { subtotalCents } = useCartTotals();
  const limit = useMaxDiscountPercent();
  return discount ? saleDiscountRefusal(discount, subtotalCents, limit) : undefined;
}
