import { isFractionalUnit } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';

/**
 * Tells whether the line's quantity can have decimals, as for products sold by weight. Users have to type such a
 * quantity. Whole quantities change in steps of 1.
 */
export function isFractionalLine({ quantity, unit }: Pick<CartLine, 'quantity' | 'unit'>): boolean {
  return !Number.isInteger(quantity) || isFractionalUnit(unit);
}
