import { formatCentsDecimal, formatMoney, percentText } from '@torvi/contracts';
import type { CostRange, PriceRow } from './priceRows.ts';

/** Half a tenth below the target is shown as the target, and counts as it. */
const tolerance = 0.05;

export const reachesTarget = (marginPercent: number, targetPercent: number) =>
  marginPercent + tolerance >= targetPercent;

export function coversTargetMargin(row: PriceRow, targetPercent: number): boolean {
  const { belowCost, currentMargin } = row;
  return !belowCost && currentMargin !== null && reachesTarget(currentMargin, targetPercent);
}

/** The price that a row should have instead of its own, if any. */
export const adviceFor = (row: PriceRow, targetPercent: number) =>
  coversTargetMargin(row, targetPercent) ? null : row.suggested;

export const formatMarginPercent = (percent: number | null) =>
  percent === null ? '–' : percentText(percent);

/** "R$ 10,00 a 12,50" */
export function formatCostRange(range: CostRange | null): string {
  if (!range) return '–';
  const { lowest, highest } = range;
  const from = formatMoney(lowest);
  return lowest === highest ? from : `${from} a ${formatCentsDecimal(highest)}`;
}

/** Where the average cost went with the purchase. */
export function costChange({ previous, average }: PriceRow): 'up' | 'down' | null {
  if (!previous || !average) return null;
  const rise = average.highest - previous.highest || average.lowest - previous.lowest;
  if (rise === 0) return null;
  return rise > 0 ? 'up' : 'down';
}
