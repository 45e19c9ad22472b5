import { currentPriceCents, type ProductVariant } from '@torvi/contracts';
import type { StoredProduct } from './products.ts';

type Priced = Pick<StoredProduct, 'priceCents' | 'promoPriceCents'>;

export function chargedPriceCents(product: Priced, variant?: ProductVariant | null): number {
  return variant?.priceCents ?? currentPriceCents(product);
}

/** What is charged for each variant, and under an empty key for the product itself. */
export type ChargedPrices = Record<string, number>;

export function chargedPricesOf(product: StoredProduct): ChargedPrices {
  const ofVariants = product.variants.map((each) => [each.id, chargedPriceCents(product, each)]);
  return { '': chargedPriceCents(product), ...Object.fromEntries(ofVariants) };
}
