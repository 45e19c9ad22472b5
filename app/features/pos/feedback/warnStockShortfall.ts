import { formatQuantity, posGoodsName } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { CartLine } from '../cart/sale.ts';

const id = 'pdv-estoque';

/** Shows a warning if the line exceeds the stock. A new warning replaces the previous one. */
export function warnStockShortfall(line: CartLine, allowNegativeStock: boolean) {
  const { stock, quantity, unit } = line;
  if (stock === null || quantity <= stock) return;

  const left = formatQuantity(Math.max(stock, 0), unit);
  toast.warning(`Estoque de "${posGoodsName(line)}": ${left}.`, {
    id,
    description: allowNegativeStock
      ? 'A venda pode ser feita. O estoque fica negativo.'
      : 'Ajuste a quantidade para concluir.',
  });
}

/** Hides the stock warning, which would cover the choices on the payment screen and in sheets. */
export const hideStockWarning = () => toast.dismiss(id);
