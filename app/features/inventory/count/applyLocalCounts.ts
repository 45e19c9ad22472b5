import { type InventoryCountItem, lineTotalCents, roundQty } from '@torvi/contracts';

/**
 * Adds a counted quantity that the server hasn't confirmed yet to a line of a stock count. If `counted` is null, the
 * user has cleared the quantity. If it is undefined, the line stays unchanged.
 */
export function applyLocalCounts<Line extends InventoryCountItem>(
  line: Line,
  counted: number | null | undefined,
): Line {
  if (counted === undefined) return line;
  if (counted === null) {
    return { ...line, countedQty: null, difference: null, differenceCostCents: null };
  }
  const systemQty = line.countedQty === null ? line.currentStock : line.systemQty;
  const difference = roundQty(counted - systemQty);
  return {
    ...line,
    countedQty: counted,
    systemQty,
    difference,
    differenceCostCents:
      line.costCents === null ? null : lineTotalCents(difference, line.costCents),
  };
}
