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
  /** By `gridCellKey`. */
  cells: ReadonlyMap<string, CompactCell>;
}

/** What was bought of a product as a table of colours and sizes, made from the names of its variants. */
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
    // An invoice may name one variant in several lines.
    cells.set(key, {
      quantity: roundQty((before?.quantity ?? 0) + line.quantity),
      receivedQty: roundQty((before?.receivedQty ?? 0) + line.receivedQty),
      issue: before?.issue ?? purchaseLineIssue(line),
    });
  }
  return { rows: [...rows], cols: [...cols].sort(compareSizes), cells };
}

/** "Azul / M" → the column "M" in the row "Azul". */
export function splitVariantName(name: string | null): { row: string; col: string } {
  if (!name) return { row: '', col: 'Sem variação' };
  const parts = name.split(' / ');
  const size = parts.findIndex(isSize);
  const at = size < 0 ? parts.length - 1 : size;
  return { row: parts.toSpliced(at, 1).join(' / '), col: parts[at] ?? name };
}
