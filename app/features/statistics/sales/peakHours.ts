import type { SalesReport } from '@torvi/contracts';

export type HeatCell = SalesReport['heatmap'][number];
export type HeatMetric = 'count' | 'revenue';

/** Weekdays in the order in which the map shows them, from Monday on. 0 is Sunday. */
export const weekdays = [1, 2, 3, 4, 5, 6, 0] as const;

export const heatValue = (cell: HeatCell, metric: HeatMetric) =>
  metric === 'count' ? cell.salesCount : cell.revenueCents;

/** Returns the hours that the map shows: 8h to 20h, extended if there were sales earlier or later. */
export function heatmapHours(cells: readonly HeatCell[]): number[] {
  const busy = cells.filter(({ salesCount }) => salesCount > 0).map(({ hour }) => hour);
  const first = Math.min(8, ...busy);
  const last = Math.max(20, ...busy);
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}
