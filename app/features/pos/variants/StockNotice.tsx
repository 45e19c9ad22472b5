import { formatQuantity } from '@torvi/contracts';
import { cx } from '@torvi/ui';

interface StockNoticeProps {
  stock: number;
  sellsWithoutStock: boolean;
}

/** More is being sold than there is. */
export function StockNotice({ stock, sellsWithoutStock }: StockNoticeProps) {
  return (
    <p
      role="status"
      className={cx(
        'animate-appear rounded-lg px-3.5 py-2.5 text-label',
        sellsWithoutStock ? 'bg-warning-soft text-warning' : 'bg-danger-soft text-danger',
      )}
    >
      {stock <= 0 ? 'Sem estoque desta variação.' : `Só tem ${formatQuantity(stock)} em estoque.`}{' '}
      {sellsWithoutStock
        ? 'A venda pode ser feita e o estoque fica negativo.'
        : 'Ajuste a quantidade.'}
    </p>
  );
}
