import { chargedPriceCents, type Product } from '@torvi/contracts';

/** Prices in cents that customers pay, by variant id. The price of the product itself has the key "". */
export type ChargedPrices = Record<string, number>;

export function chargedPricesOf(
  product: Pick<Product, 'priceCents' | 'promoPriceCents' | 'variants'>,
): ChargedPrices {
  const ofVariants = product.variants.map((each) => [each.id, chargedPriceCents(product, each)]);
  return { '': chargedPriceCents(product), ...Object.fromEntries(ofVariants) };
}
