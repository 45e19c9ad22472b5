import type { ProductVariant } from '@torvi/contracts';
import type { StoredProduct } from './products.ts';

type Priced = Pick<StoredProduct, 'priceCents' | 'promoPriceCents'>;

/** A promotion counts only while it is below the ordinary price. */
export function chargedPriceCents(product: Priced, variant?: ProductVariant | null): number {
  const { priceCents, promoPriceCents } = product;
  if (variant?.priceCents != null) return variant.priceCents;
  return promoPriceCents !== null && promoPriceCents > 0 && promoPriceCents < priceCents
    ? promoPriceCents
    : priceCents;
}
