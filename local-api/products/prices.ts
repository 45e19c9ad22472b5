import { currentPriceCents, type Product, type ProductVariant } from '@torvi/contracts';

type Priced = Pick<Product, 'priceCents' | 'promoPriceCents'>;

export function chargedPriceCents(product: Priced, variant?: ProductVariant | null): number {
  return variant?.priceCents ?? currentPriceCents(product);
}

/** Prices in cents that customers pay, by variant id. The price of the product itself has the key "". */
export type ChargedPrices = Record<string, number>;

export function chargedPricesOf(product: Priced & Pick<Product, 'variants'>): ChargedPrices {
  const ofVariants = product.variants.map((each) => [each.id, chargedPriceCents(product, each)]);
  return { '': chargedPriceCents(product), ...Object.fromEntries(ofVariants) };
}
