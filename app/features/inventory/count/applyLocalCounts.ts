import { type InventoryCountItem, lineTotalCents, roundQty } from '@torvi/contracts';

/**
 * Returns the line with the quantity `counted`, which the server hasn't confirmed yet.
 *
 * Null: the user has cleared the quantity. Undefined: there is nothing to confirm, and the line is returned unchanged.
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
