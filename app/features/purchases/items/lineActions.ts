import type { LineChanges } from './changeLines.ts';

/** Actions for the lines of a purchase. Lines are identified by their key, because their position can change. */
export interface LineActions {
  change: (key: string, changes: LineChanges) => void;
  changeCost: (keys: readonly string[], unitCostCents: number) => void;
  remove: (keys: readonly string[]) => void;
  /** Opens the details of a line. */
  open: (key: string) => void;
  /** Asks which product a line refers to. If `variantOnly` is true, asks only for the variant. */
  link: (key: string, variantOnly: boolean) => void;
  editGrade: (productId: string) => void;
  /** Shows or hides the separate lines of a product with variants. */
  toggle: (groupKey: string) => void;
}
