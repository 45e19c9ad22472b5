import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

export type LineChanges = Partial<PurchaseDraftLine>;

/** The invoice's own amount of a line goes when quantity or cost are no longer those of the invoice. */
export function changeLine(
  lines: readonly PurchaseDraftLine[],
  key: string,
  changes: LineChanges,
): PurchaseDraftLine[] {
  return lines.map((line) => {
    if (line.key !== key) return line;
    const { quantity = line.quantity, unitCostCents = line.unitCostCents } = changes;
    const isInvoiced = quantity === line.quantity && unitCostCents === line.unitCostCents;
    return { ...line, ...changes, ...(!isInvoiced && { grossCents: null }) };
  });
}

/** One cost for all variants of a product. */
export function changeCost(
  lines: readonly PurchaseDraftLine[],
  keys: readonly string[],
  unitCostCents: number,
): PurchaseDraftLine[] {
  return lines.map((line) =>
    keys.includes(line.key) && line.unitCostCents !== unitCostCents
      ? { ...line, unitCostCents, grossCents: null }
      : line,
  );
}
