import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

export type LineChanges = Partial<PurchaseDraftLine>;

/** The invoice's own amount of a line goes when quantity or cost are no longer those of the invoice. */
export function changedLine(line: PurchaseDraftLine, changes: LineChanges): PurchaseDraftLine {
  const { quantity = line.quantity, unitCostCents = line.unitCostCents } = changes;
  const isInvoiced = quantity === line.quantity && unitCostCents === line.unitCostCents;
  return { ...line, ...changes, ...(!isInvoiced && { grossCents: null }) };
}

/** The same change for some lines, such as one cost for all variants of a product. */
export const changeLines = (
  lines: readonly PurchaseDraftLine[],
  keys: readonly string[],
  changes: LineChanges,
): PurchaseDraftLine[] =>
  lines.map((line) => (keys.includes(line.key) ? changedLine(line, changes) : line));
