import { currentPriceCents, type Product, type ProductVariant } from '@torvi/contracts';

type Priced = Pick<Product, 'priceCents' | 'promoPriceCents'>;

export function chargedPriceCents(product: Priced, variant?: ProductVariant | null): number {
  return variant?.priceCents ?? currentPriceCents(product);
}

/** What is charged for each variant, and under an empty key for the product itself. */
export type ChargedPrices = Record<string, number>;

export function chargedPricesOf(product: Priced & Pick<Product, 'variants'>): ChargedPrices {
  const ofVariants = product.variants.map((each) => [each.id, chargedPriceCents(product, each)]);
  return { '': chargedPriceCents(product), ...Object.fromEntries(ofVariants) };
}
