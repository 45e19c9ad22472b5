import { discountPercentOff, formatMoney, type PosProduct } from '@torvi/contracts';

/** What a product costs now, and before its promotion. */
export function productPrice({ priceCents, promoPriceCents }: PosProduct) {
  return {
    price: formatMoney(promoPriceCents ?? priceCents),
    fullPrice: promoPriceCents ? formatMoney(priceCents) : undefined,
    percentOff: promoPriceCents ? discountPercentOff(priceCents, promoPriceCents) : 0,
  };
}
