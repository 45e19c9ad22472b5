import { formatQuantity, goodsText } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { CartLine } from '../cart/sale.ts';

const id = 'pdv-estoque';

/** Tells when a line asks for more than there is. Each warning takes the place of the one before. */
export function warnStockShortfall(line: CartLine, allowNegativeStock: boolean) {
  const { stock, quantity, unit } = line;
  if (stock === null || quantity <= stock) return;

  const left = formatQuantity(Math.max(stock, 0), unit);
  toast.warning(`Estoque de "${goodsText(line)}": ${left}.`, {
    id,
    description: allowNegativeStock
      ? 'A venda pode ser feita. O estoque fica negativo.'
      : 'Ajuste a quantidade para concluir.',
  });
}

/** At the payment and in sheets it would lie over the choices. */
export const hideStockWarning = () => toast.dismiss(id);
