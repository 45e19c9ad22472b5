import type { LineChanges } from './changeLines.ts';

/** What can be done with lines. Each is known by its key: its place changes when others come or go. */
export interface LineActions {
  change: (key: string, changes: LineChanges) => void;
  changeCost: (keys: readonly string[], unitCostCents: number) => void;
  remove: (keys: readonly string[]) => void;
  /** Opens all there is to say about a line. */
  open: (key: string) => void;
  /** Asks for the product of a line, or for its variant alone. */
  link: (key: string, variantOnly: boolean) => void;
  editGrade: (productId: string) => void;
  /** Shows the lines of a product one by one, or hides them. */
  toggle: (groupKey: string) => void;
}
