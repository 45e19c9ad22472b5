import { type InventoryCountItem, lineTotalCents, roundQty } from '@torvi/contracts';

/**
 * A line as it will be once the server knows what was counted here: null for "not counted after all",
 * undefined when nothing waits.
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
