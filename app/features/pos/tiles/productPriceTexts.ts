import {
  chargedPriceCents,
  discountPercentOff,
  formatMoney,
  type PosProduct,
} from '@torvi/contracts';

/**
 * Returns the current price of a product, and its price before the promotion. `fullPrice` is undefined without a
 * promotion.
 */
export function productPriceTexts(product: PosProduct) {
  const { priceCents, promoPriceCents } = product;
  return {
    price: formatMoney(chargedPriceCents(product)),
    fullPrice: promoPriceCents ? formatMoney(priceCents) : undefined,
    percentOff: promoPriceCents ? discountPercentOff(priceCents, promoPriceCents) : 0,
  };
}
