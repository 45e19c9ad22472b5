import { countLabel, formatDateTime, formatMoney } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ChangedSaleAnswer } from './ChangedSaleAnswer.tsx';
import type { OfflineSale } from './useOutboxStore.ts';

interface OutboxSaleRowProps {
  sale: OfflineSale;
  /** Something is left to do outside of the queue. */
  onLeft: () => void;
}

export function OutboxSaleRow({ sale, onLeft }: OutboxSaleRowProps) {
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
        {sale.isChanged && <ChangedSaleAnswer sale={sale} onLeft={onLeft} />}
      </div>
      <span className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums">
        {formatMoney(sale.totalCents)}
      </span>
    </div>
  );
}
