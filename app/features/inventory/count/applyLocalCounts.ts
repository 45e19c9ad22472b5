import { type InventoryCountItem, lineTotalCents, roundQty } from '@torvi/contracts';

/**
 * Returns the line with a quantity that was counted on this device and isn't confirmed by the server yet.
 *
 * `counted`: null if the quantity was cleared, undefined if nothing is unconfirmed.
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
