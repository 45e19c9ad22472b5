export interface Earned {
  revenueCents: number;
  costCents: number;
  /** Revenue from products without a known cost. */
  withoutCostCents: number;
}

/**
 * Returns the profit. Products without a known cost are left out, because all of their revenue would count as profit.
 */
export const profitCentsOf = ({ revenueCents, costCents, withoutCostCents }: Earned): number =>
  revenueCents - withoutCostCents - costCents;

interface Sold extends Earned {
  itemsSold: number;
  withoutCostQty: number;
}

/** Returns the profit. Null: no sold product has a known cost. */
export const knownProfitOf = ({ itemsSold, withoutCostQty, ...earned }: Sold): number | null =>
  withoutCostQty > 0 && withoutCostQty === itemsSold ? null : profitCentsOf(earned);
