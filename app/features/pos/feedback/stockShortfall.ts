import { formatQuantity, posGoodsName } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';

/**
 * Returns an error text for the lines whose quantity exceeds the stock. Undefined: as far as this device knows, there
 * is enough stock. The server checks this again.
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
