import { formatDateTime, formatOrderNumber, type OrderListItem } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { OrderDeliveryBadge } from '#features/orders/shared/badges/OrderDeliveryBadge.tsx';
import { OrderPaymentBadge } from '#features/orders/shared/badges/OrderPaymentBadge.tsx';
import { OrderReturnsBadge } from '#features/orders/shared/badges/OrderReturnsBadge.tsx';
import { OrderStatusBadge } from '#features/orders/shared/badges/OrderStatusBadge.tsx';
import { NoteLine } from '#features/orders/shared/NoteLine.tsx';
import { soldCentsOf } from '#features/orders/shared/orderFacts.ts';

export function CustomerOrderRow({ order }: { order: OrderListItem }) {
  const { timezone } = useMe().company;
  const { id, number, completedAt, createdAt, itemsPreview, status, deliveryType } = order;
  return (
    <li>
      <Link
        to={paths.order(id)}
        className="grid grid-cols-1 gap-1 px-4 py-3 -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 sm:px-5"
      >
        <span className="flex items-baseline justify-between gap-4">
          <span className="flex min-w-0 flex-wrap items-baseline gap-x-2">
            <span className="font-medium tabular-nums">{formatOrderNumber(number)}</span>
            <span className="text-caption text-ink-3">
              {formatDateTime(completedAt ?? createdAt, timezone)}
            </span>
          </span>
          <Money
            cents={soldCentsOf(order)}
            className={cx('shrink-0', status === 'canceled' && 'text-ink-3 line-through')}
          />
        </span>
        <span className="cut text-label text-ink-2">{itemsPreview}</span>
        <NoteLine order={order} />
        <span className="flex flex-wrap gap-1.5">
          <OrderStatusBadge order={order} short />
          <OrderPaymentBadge order={order} />
          <OrderReturnsBadge order={order} />
          {deliveryType !== 'none' && <OrderDeliveryBadge order={order} />}
        </span>
      </Link>
    </li>
  );
}
