import { countLabel, formatDateTime, formatMoney } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { OfflineSale } from './useOutboxStore.ts';

export function OutboxSaleRow({ sale }: { sale: OfflineSale }) {
  const { timezone } = useMe().company;
  return (
    <div className="flex items-start gap-3 px-4 py-3">
      <span
        aria-hidden="true"
        className={cx(
          'mt-2 size-2 shrink-0 rounded-full',
          sale.lastError ? 'bg-danger' : 'bg-warning',
        )}
      />
      <div className="min-w-0 grow">
        <p className="font-medium">{formatDateTime(sale.createdAt, timezone)}</p>
        <p className="text-caption text-ink-3">{countLabel(sale.itemsCount, 'item', 'itens')}</p>
        {sale.lastError && <p className="text-caption text-danger">{sale.lastError}</p>}
      </div>
      <span className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums">
        {formatMoney(sale.totalCents)}
      </span>
    </div>
  );
}
