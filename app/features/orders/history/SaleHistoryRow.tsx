import {
  firstName,
  formatOrderNumber,
  formatTime,
  joined,
  type OrderListItem,
  paymentMethodLabels,
} from '@torvi/contracts';
import { Badge, cx } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { paths } from '#core/navigation/paths.ts';
import { OrderReturnsBadge } from '../shared/badges/OrderReturnsBadge.tsx';
import { NoteLine } from '../shared/NoteLine.tsx';
import { soldCentsOf } from '../shared/orderFacts.ts';
import { momentOf } from './salesFilters.ts';

interface SaleHistoryRowProps {
  order: OrderListItem;
  timezone: string;
  showsSeller: boolean;
}

export function SaleHistoryRow({ order, timezone, showsSeller }: SaleHistoryRowProps) {
  const { id, status, customerName, itemsPreview } = order;
  const isCanceled = status === 'canceled';
  return (
    <li>
      <Link
        to={paths.order(id)}
        className="grid min-h-16 grid-cols-[3.5rem_minmax(0,1fr)_auto] items-center gap-x-3 px-4 py-2.5 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 lg:grid-cols-[4rem_minmax(0,1fr)_11rem_9rem] xl:grid-cols-[4rem_minmax(0,1fr)_17rem_9rem]"
      >
        <span className="text-label font-medium tabular-nums max-lg:row-span-4 max-lg:self-start max-lg:pt-0.5">
          {formatTime(momentOf(order), timezone)}
          <span className="block text-caption font-normal text-ink-3">
            {formatOrderNumber(order.number)}
          </span>
        </span>
        <span className="min-w-0 max-lg:contents">
          <span
            className={cx(
              'cut block font-medium',
              (isCanceled || !customerName) && 'font-normal text-ink-2',
            )}
          >
            {customerName ?? 'Venda sem cliente'}
          </span>
          <span className="cut block text-label text-ink-2">{itemsPreview}</span>
          <NoteLine order={order} className="max-lg:col-span-2 max-lg:col-start-2" />
        </span>
        <span className="text-caption text-ink-3 max-lg:cut max-lg:col-span-2 max-lg:col-start-2 lg:text-label lg:text-ink-2">
          {factsOf(order, showsSeller)}
        </span>
        <span className="grid justify-items-end gap-1 max-lg:col-start-3 max-lg:row-span-2 max-lg:row-start-1 max-lg:self-start">
          <Money
            cents={soldCentsOf(order)}
            className={cx(isCanceled && 'text-ink-3 line-through')}
          />
          <StatusNote order={order} />
        </span>
      </Link>
    </li>
  );
}

function factsOf(order: OrderListItem, showsSeller: boolean): string {
  const { paymentMethods, paymentStatus, sellerName, isConditional } = order;
  const names = order.paymentNames ?? paymentMethods.map((method) => paymentMethodLabels[method]);
  return joined(' · ', [
    names.join(' + ') || (paymentStatus === 'unpaid' && 'A receber'),
    showsSeller && sellerName && `por ${firstName(sellerName)}`,
    isConditional && 'Condicional',
  ]);
}

function StatusNote({ order }: { order: OrderListItem }) {
  const { status, paymentStatus, returnedCents } = order;
  if (status === 'canceled') return <Badge tone="danger">Cancelada</Badge>;
  if (returnedCents) return <OrderReturnsBadge order={order} />;
  if (paymentStatus === 'paid') return null;
  if (paymentStatus === 'refunded') return <Badge>Estornado</Badge>;
  return <Badge tone="warning">{paymentStatus === 'partial' ? 'Parcial' : 'A receber'}</Badge>;
}
