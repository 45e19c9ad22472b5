import { formatMoney, formatQuantity } from '@torvi/contracts';
import { Thumbnail } from '@torvi/ui';
import type { CartLine } from '../cart/sale.ts';

/** What the store has on record about a line's product. */
export function LineFacts({ line }: { line: CartLine }) {
  const { name, thumbUrl, listPriceCents, stock, unit } = line;
  return (
    <div className="flex items-center gap-3">
      <Thumbnail name={name} src={thumbUrl} size={56} />
      <div className="text-label text-ink-2">
        <p>
          Preço de tabela: <b className="font-semibold text-ink">{formatMoney(listPriceCents)}</b>
        </p>
        {stock !== null && <p>Estoque: {formatQuantity(stock, unit)}</p>}
      </div>
    </div>
  );
}
