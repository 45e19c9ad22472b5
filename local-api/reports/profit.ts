export interface Earned {
  revenueCents: number;
  costCents: number;
  /** The part of the revenue that came from goods without a known cost. */
  withoutCostCents: number;
}

/** Goods without a known cost are left out: they would pass for pure profit. */
export const profitCentsOf = ({ revenueCents, costCents, withoutCostCents }: Earned): number =>
  revenueCents - withoutCostCents - costCents;

/** Null where nothing that was sold had a cost. */
export const knownProfitOf = (earned: Earned): number | null =>
  earned.costCents === 0 && earned.withoutCostCents > 0 ? null : profitCentsOf(earned);
