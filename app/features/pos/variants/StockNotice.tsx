/*
 * Shows a status message when the quantity in the pick exceeds the stock. Whether sales without
 * stock are allowed decides its colour and advice.
 */
import { formatQuantity } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { VariantPick } from './useVariantPick.ts';

/** More is being sold than there is. */
export function StockNotice({ pick }: { pick: VariantPick }) {
  const { product, variant, stock, quantity, sellsWithoutStock } = pick;
  // Undefined stock gives nothing to compare with. Selling exactly what is left, 2 of 2, brings no
  // message.
  if (stock === undefined || quantity <= stock) return null;
  const none = variant ? 'Sem estoque desta variação.' : 'Sem estoque.';
  return (
    <p
      role="status"
      className={cx(
        'animate-appear rounded-lg px-3.5 py-2.5 text-label',
        sellsWithoutStock ? 'bg-warning-soft text-warning' : 'bg-danger-soft text-danger',
      )}
    >
      {stock > 0 ? `Só tem ${formatQuantity(stock, product.unit)} em estoque.` : none}{' '}
      {sellsWithoutStock
        ? 'A venda pode ser feita e o estoque fica negativo.'
        : 'Ajuste a quantidade.'}
    </p>
  );
}
