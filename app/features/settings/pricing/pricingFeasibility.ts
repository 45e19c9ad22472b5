import { type PricingSettings, roundToDecimals, totalChargesPercent } from '@torvi/contracts';

/** How much of a price is spoken for before the goods are paid. */
export function pricingFeasibility(pricing: PricingSettings) {
  const chargesPercent = totalChargesPercent(pricing);
  const isOnSale = pricing.marginMode === 'sale';
  const takenPercent = isOnSale
    ? roundToDecimals(chargesPercent + pricing.targetMarginPercent, 2)
    : chargesPercent;
  const isImpossible = takenPercent >= 99;
  return {
    chargesPercent,
    takenPercent,
    /** No price can pay for it all. */
    isImpossible,
    /** So little is left for the goods that prices rise steeply. */
    isTight: isOnSale && !isImpossible && takenPercent >= 80,
  };
}
