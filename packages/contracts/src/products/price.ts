interface Prices {
  priceCents: number;
  promoPriceCents: number | null;
}

/** Returns the promotion price. Null: there is none, or it isn't lower than the normal price. */
export function promotionPriceCents({ priceCents, promoPriceCents }: Prices): number | null {
  return promoPriceCents && promoPriceCents < priceCents ? promoPriceCents : null;
}

/**
 * Returns the price that customers pay now: the variant's own price, or else the product's promotion price or normal
 * price. Promotions don't apply to variants with a price of their own.
 */
export function chargedPriceCents(
  product: Prices,
  variant?: { priceCents: number | null } | null,
): number {
  return variant?.priceCents ?? promotionPriceCents(product) ?? product.priceCents;
}
