import { isDiscountOverLimit, percentOf, type SaleDiscount } from '@torvi/contracts';

export function saleDiscountCents({ type, value }: SaleDiscount, subtotalCents: number): number {
  return type === 'percent' ? percentOf(subtotalCents, value) : value;
}

/** Returns why the user may not give this discount. Undefined: the discount is allowed. */
export function saleDiscountRefusal(
  discount: SaleDiscount,
  subtotalCents: number,
  limitPercent: number,
): string | undefined {
  const discountCents = saleDiscountCents(discount, subtotalCents);
  const isOver =
    subtotalCents > 0 && isDiscountOverLimit(subtotalCents, discountCents, limitPercent);
  return isOver ? `Acima do seu limite de ${limitPercent}%. Peça para um gerente.` : undefined;
}
