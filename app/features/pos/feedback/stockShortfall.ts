import { formatQuantity, goodsText } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';

/**
 * What keeps a store that sells only what it has from closing this sale, as far as the device knows: the server
 * counts again.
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
  const name = `“${goodsText(line)}”`;
  return left > 0
    ? `Só há ${formatQuantity(left, line.unit)} de ${name} no estoque.`
    : `${name} está sem estoque.`;
}
