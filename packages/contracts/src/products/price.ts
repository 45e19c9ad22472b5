interface Prices {
  priceCents: number;
  promoPriceCents: number | null;
}

/** The price of a promotion, which counts only while it is below the ordinary one. */
export function promotionPriceCents({ priceCents, promoPriceCents }: Prices): number | null {
  return promoPriceCents && promoPriceCents < priceCents ? promoPriceCents : null;
}

/** What customers pay today. */
export function currentPriceCents(prices: Prices): number {
  return promotionPriceCents(prices) ?? prices.priceCents;
}
