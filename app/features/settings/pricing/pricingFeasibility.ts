import { type PricingSettings, roundToDecimals, totalChargesPercent } from '@torvi/contracts';

/** Calculates which share of a price is taken by charges and profit, and whether enough is left for the cost. */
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
    /** Whether charges and profit leave no room for the cost, so that no price is high enough. */
    isImpossible,
    /** Whether so little room is left for the cost that suggested prices become very high. */
    isTight: isOnSale && !isImpossible && takenPercent >= 80,
  };
}
