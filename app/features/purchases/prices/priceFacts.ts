import { formatCentsDecimal, formatMoney, percentText } from '@torvi/contracts';
import type { CostRange, PriceRow } from './priceRows.ts';

/** Tolerance in percentage points. Margins are shown with one decimal place, so a smaller difference is invisible. */
const tolerance = 0.05;

export const reachesTarget = (marginPercent: number, targetPercent: number) =>
  marginPercent + tolerance >= targetPercent;

export function coversTargetMargin(row: PriceRow, targetPercent: number): boolean {
  const { belowCost, currentMargin } = row;
  return !belowCost && currentMargin !== null && reachesTarget(currentMargin, targetPercent);
}

/**
 * Returns the suggested price if the present price doesn't reach the target margin. Null: the present price reaches it,
 * or there is no suggestion.
 */
export const priceAdviceCents = (row: PriceRow, targetPercent: number) =>
  coversTargetMargin(row, targetPercent) ? null : row.suggested;

export const formatMarginPercent = (percent: number | null) =>
  percent === null ? '–' : percentText(percent);

/** Formats a range of costs: "R$ 10,00 a 12,50". */
export function formatCostRange(range: CostRange | null): string {
  if (!range) return '–';
  const { lowest, highest } = range;
  const from = formatMoney(lowest);
  return lowest === highest ? from : `${from} a ${formatCentsDecimal(highest)}`;
}

/** Tells whether the average cost has gone up or down with the purchase. Null: unchanged or unknown. */
export function costChange({ previous, average }: PriceRow): 'up' | 'down' | null {
  if (!previous || !average) return null;
  const rise = average.highest - previous.highest || average.lowest - previous.lowest;
  if (rise === 0) return null;
  return rise > 0 ? 'up' : 'down';
}
