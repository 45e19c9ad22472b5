export interface Earned {
  revenueCents: number;
  costCents: number;
  /** The part of the revenue that came from goods without a known cost. */
  withoutCostCents: number;
}

/** Goods without a known cost are left out: they would pass for pure profit. */
export const profitCentsOf = ({ revenueCents, costCents, withoutCostCents }: Earned): number =>
  revenueCents - withoutCostCents - costCents;

interface Sold extends Earned {
  itemsSold: number;
  withoutCostQty: number;
}

/** Null where nothing that was sold had a known cost. */
export const knownProfitOf = ({ itemsSold, withoutCostQty, ...earned }: Sold): number | null =>
  withoutCostQty > 0 && withoutCostQty === itemsSold ? null : profitCentsOf(earned);
