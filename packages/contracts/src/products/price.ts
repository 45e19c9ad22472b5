interface Prices {
  priceCents: number;
  promoPriceCents: number | null;
}

/** Returns the promotion price. Null: there is none, or it isn't lower than the normal price. */
export function promotionPriceCents({ priceCents, promoPriceCents }: Prices): number | null {
  return promoPriceCents && promoPriceCents < priceCents ? promoPriceCents : null;
}

/** Returns the price that customers pay now: the promotion price or the normal price. */
export function currentPriceCents(prices: Prices): number {
  return promotionPriceCents(prices) ?? prices.priceCents;
}
