import { formatQuantity } from '@torvi/contracts';
import type { CartLine } from '../cart/sale.ts';
import { nameWithVariant } from './removeLineWithUndo.ts';

/**
 * What keeps a store that sells only what it has from closing this sale, as far as the device knows: the server
 * counts again.
 */
export function stockShortfallOf(lines: readonly CartLine[]): string | undefined {
  const short = lines.find(({ stock, quantity }) => stock !== null && quantity > stock);
  if (!short) return undefined;

  const left = Math.max(short.stock ?? 0, 0);
  const name = `“${nameWithVariant(short)}”`;
  const found =
    left > 0
      ? `Só há ${formatQuantity(left, short.unit)} de ${name} no estoque.`
      : `${name} está sem estoque.`;
  return `${found} Ajuste a quantidade antes de receber.`;
}
