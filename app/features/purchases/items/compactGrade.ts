import { compareSizes, isSize, roundQty } from '@torvi/contracts';
import { type LineIssue, purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { gridCellKey } from '../shared/variantGrid.ts';

export interface CompactCell {
  quantity: number;
  receivedQty: number;
  issue: LineIssue | null;
}

interface CompactGrade {
  rows: string[];
  cols: string[];
  /** Cells of the table. `gridCellKey` returns their keys. */
  cells: ReadonlyMap<string, CompactCell>;
}

/** Arranges the lines of a product as a table of colours and sizes, which are read from the names of the variants. */
export function compactGrade(lines: readonly PurchaseDraftLine[]): CompactGrade {
  const rows = new Set<string>();
  const cols = new Set<string>();
  const cells = new Map<string, CompactCell>();
  for (const line of lines) {
    const { row, col } = splitVariantName(line.variantName);
    rows.add(row);
    cols.add(col);
    const key = gridCellKey(row, col);
    const before = cells.get(key);
    // An invoice may have several lines with the same variant, so their quantities are added up.
    cells.set(key, {
      quantity: roundQty((before?.quantity ?? 0) + line.quantity),
      receivedQty: roundQty((before?.receivedQty ?? 0) + line.receivedQty),
      issue: before?.issue ?? purchaseLineIssue(line),
    });
  }
  return { rows: [...rows], cols: [...cols].sort(compareSizes), cells };
}

/**
 * Splits the name of a variant into row and column of the table: "Azul / M" is in the row "Azul" and the column "M".
 */
export function splitVariantName(name: string | null): { row: string; col: string } {
  if (!name) return { row: '', col: 'Sem variação' };
  const parts = name.split(' / ');
  const size = parts.findIndex(isSize);
  const at = size < 0 ? parts.length - 1 : size;
  return { row: parts.toSpliced(at, 1).join(' / '), col: parts[at] ?? name };
}
