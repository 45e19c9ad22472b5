import { isFractionalUnit } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';

/** Such a line takes a typed quantity; the others go step by step. */
export function isFractionalLine({ quantity, unit }: Pick<CartLine, 'quantity' | 'unit'>): boolean {
  return !Number.isInteger(quantity) || isFractionalUnit(unit);
}
