import { parseQty } from '#features/products/shared/quantities.ts';

/** More than this of one article can't be sold. */
const maxQuantity = 1_000_000;

/** "0,350" → 0.35. Null for what can't be sold, also for what rounds to nothing, such as "0,0004". */
export function readQuickQuantity(text: string): number | null {
  const quantity = parseQty(text);
  return quantity !== null && quantity > 0 && quantity <= maxQuantity ? quantity : null;
}
