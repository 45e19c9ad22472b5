/*
 * Shows one query in three forms: a skeleton while it's pending, a list of links to the orders, or
 * a message when there are none or loading failed. The same list of orders goes to a hook that
 * picks out a newly arrived one, whose number and customer are then announced. The number in the
 * subtitle comes from the total of the query and not from the length of the list.
 */
import {
  countLabel,
  formatOrderNumber,
  formatRelativeTime,
  orderStatusMeta,
  paymentStatusMeta,
} from '@torvi/contracts';
import { Avatar, Badge, Button, Card, CardHeader, ListSkeleton, Spoken } from '@torvi/ui';
import { Link } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { useShareCatalogLink } from '#core/catalog/useShareCatalogLink.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { NotLoaded } from '#core/page/NotLoaded.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Tray from '~icons/ph/tray';
import { type CatalogOrder, useCatalogOrders } from './api/catalogOrders.ts';
import { useArrivedOrder } from './useArrivedOrder.ts';

/** Shows open orders from the online catalogue, and announces new ones to screen readers. */
export function LiveOrdersCard({ className }: { className?: string }) {
  const { data, isPending, isLoadingError } = useCatalogOrders();
  // Gets undefined until the first orders are loaded, so the hook has to tell a list that isn't
  // there yet from an empty one.
  const arrived = useArrivedOrder(data?.items);
  const total = data?.total ?? 0;
  // Subtitle for a total of zero. As the total is also zero before any data arrives, the pending
  // state needs its own text.
  const state = isPending
    ? 'Carregando pedidos do catálogo'
    : 'Pedidos do catálogo aparecem aqui na hora';
  // The parts below exclude each other: pending means no data yet, and a loading error means that
  // the first load failed. If a later refresh fails, the data is still there and the list stays.
  return (
    <Card className={className}>
      <CardHeader
        title={
          <span className="flex items-center gap-2">
            Agora na loja
            <Badge tone="success" size="sm" dot>
              Ao vivo
            </Badge>
          </span>
        }
        subtitle={
          total > 0
            ? countLabel(total, 'pedido online em aberto', 'pedidos online em aberto')
            : state
        }
        action={
          <TextLink to={paths.orders} className="text-label">
            Pedidos
          </TextLink>
        }
      />
      <Spoken>
        {arrived && `Novo pedido ${formatOrderNumber(arrived.number)} de ${nameIn(arrived)}`}
      </Spoken>
      {isPending && (
        // As high as a full list, so that the sales chart beside this card keeps its height when the orders arrive.
        <div className="min-h-99.5">
          <ListSkeleton rows={4} label="Carregando pedidos" />
        </div>
      )}
      {data && data.items.length > 0 && (
        <ul className="mt-3 divide-y divide-line border-line border-t">
          {data.items.map((order) => (
            <OrderRow key={order.id} order={order} />
          ))}
        </ul>
      )}
      {(isLoadingError || data?.items.length === 0) && <NoOrders hasFailed={isLoadingError} />}
    </Card>
  );
}

/**
 * Covers both reasons for a missing list. A failure gets a text of its own, so that nobody takes
 * it for a shop without open orders.
 */
function NoOrders({ hasFailed }: { hasFailed: boolean }) {
  const share = useShareCatalogLink();
  const { catalog } = useMe();
  // Comes after both hooks, because the same instance can switch between failed and empty, and
  // React needs an unchanged order of hooks.
  if (hasFailed) return <NotLoaded className="p-5 text-center" />;
  return (
    <div className="grid justify-items-center gap-2 p-6 text-center text-label">
      <Tray aria-hidden="true" className="size-8 text-ink-3" />
      <p className="font-semibold">Nenhum pedido online em aberto</p>
      <p className="text-pretty text-ink-3">
        Quando chegar um pedido pelo catálogo, ele aparece aqui com a situação do pagamento.
      </p>
      {catalog?.isPublished && (
        <Button variant="soft" size="sm" onClick={share}>
          Divulgar o catálogo
        </Button>
      )}
    </div>
  );
}

/**
 * Used by the row and by the spoken announcement, so both give the customer the same name. The
 * trim makes a name of only spaces fall back to the general word, as a missing one does.
 */
const nameIn = ({ customerName }: CatalogOrder) => customerName?.trim() || 'Cliente';

/**
 * Draws one order as a link to its page. The amount goes through the money hook, and the age of
 * the order is worked out from the current time and the time zone of the company, not that of the
 * device.
 */
function OrderRow({ order }: { order: CatalogOrder }) {
  const { timezone } = useMe().company;
  const now = useNow();
  const money = useMoney();
  const name = nameIn(order);
  // Label and colour of both badges come from the shared tables of the contracts package, so a new
  // status needs an entry there before an order with it can be drawn.
  const status = orderStatusMeta[order.status];
  const payment = paymentStatusMeta[order.paymentStatus];
  // The starting styles apply when a row is inserted. Rows are keyed by order id, so orders
  // already in the list keep their element and only new ones fade in. The slide is left out for
  // users who prefer reduced motion.
  return (
    <li className="motion-safe:starting:-translate-y-2 transition duration-base starting:opacity-0">
      <Link
        to={paths.order(order.id)}
        className="flex items-center gap-3 px-4 py-2.5 text-label -outline-offset-2 transition-colors hover:bg-surface-2 sm:px-5"
      >
        <Avatar name={name} size={36} />
        <span className="min-w-0 grow">
          <span className="flex justify-between gap-3">
            <span className="truncate font-medium">{name}</span>
            <span className="shrink-0 font-figures font-semibold text-body tabular-nums">
              {money(order.totalCents)}
            </span>
          </span>
          <span className="flex items-center justify-between gap-3 text-caption text-ink-3">
            {/* If the badges leave too little room, the time wraps to a second line, which is hidden. So the time is
                never cut off in the middle. */}
            <span className="h-[1lh] min-w-0 overflow-hidden">
              {formatOrderNumber(order.number)}{' '}
              <span className="inline-block">
                ·{' '}
                <time dateTime={order.createdAt}>
                  {formatRelativeTime(order.createdAt, now, timezone)}
                </time>
              </span>
            </span>
            <span className="flex shrink-0 gap-1">
              <Badge size="sm" tone={status.tone}>
                {status.short}
              </Badge>
              <Badge size="sm" tone={payment.tone}>
                {payment.label}
              </Badge>
            </span>
          </span>
        </span>
      </Link>
    </li>
  );
}
