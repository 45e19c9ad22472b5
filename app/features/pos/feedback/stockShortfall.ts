import { formatQuantity, posGoodsName } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';

/**
 * Names the lines that exceed the stock, for stores that don't sell without stock. Undefined: the stock known to this
 * device is sufficient. The server checks it again.
 */
export function stockShortfallText(lines: readonly CartLine[]): string | undefined {
  const found = lines
    .filter(({ stock, quantity }) => stock !== null && quantity > stock)
    .map(leftOf);
  return found.length > 0
    ? [...found, 'Ajuste a quantidade antes de receber.'].join(' ')
    : undefined;
}

function leftOf(line: CartLine): string {
  const left = Math.max(line.stock ?? 0, 0);
  const name = `“${posGoodsName(line)}”`;
  return left > 0
    ? `Só há ${formatQuantity(left, line.unit)} de ${name} no estoque.`
    : `${name} está sem estoque.`;
}
