import {
  formatDateTime,
  formatOrderNumber,
  formatQuantity,
  goodsName,
  isLent,
  type MissingPiece,
  type Order,
} from '@torvi/contracts';
import { Badge, Card, Notice, useIsDesktop } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ConditionalDueLabel } from '../../shared/badges/ConditionalDueLabel.tsx';
import { OrderDeliveryBadge } from '../../shared/badges/OrderDeliveryBadge.tsx';
import { OrderPaymentBadge } from '../../shared/badges/OrderPaymentBadge.tsx';
import { OrderSourceIcon } from '../../shared/badges/OrderSourceIcon.tsx';
import { OrderStatusBadge } from '../../shared/badges/OrderStatusBadge.tsx';
import { orderKindLabel } from '../../shared/orderFacts.ts';
import type { OrderPermissions } from '../orderPermissions.ts';
import { OrderProgress } from './OrderProgress.tsx';
import { originLine } from './originLine.ts';
import { paymentDeadlineText } from './paymentDeadlineText.ts';

interface SummaryCardProps {
  order: Order;
  permissions: OrderPermissions;
  now: number;
  /** Buttons for the next step. False on phones, which show them in the bottom bar. */
  actions: ReactNode;
}

/** Shows the status, total and progress of an order, with warnings and the buttons for the next step. */
export function SummaryCard({ order, permissions, now, actions }: SummaryCardProps) {
  const { timezone } = useMe().company;
  const isDesktop = useIsDesktop();
  const money = useMoney();
  const { isConditional, status, deliveryType, paidCents, missing = [] } = order;
  const isCanceled = status === 'canceled';
  const showsProgress =
    !isConditional && !isCanceled && (status !== 'completed' || deliveryType !== 'none');

  return (
    <Card aria-label="Resumo do pedido" role="region">
      <div className="grid grid-cols-1 gap-4 p-4 sm:p-5">
        <div className="flex flex-wrap items-start justify-between gap-x-4 gap-y-2">
          {isDesktop && (
            <div className="min-w-0">
              <p className="flex items-center gap-1.5 text-caption text-ink-2">
                <OrderSourceIcon source={order.source} />
                {originLine(order, timezone)}
              </p>
              <h2 className="mt-1 text-heading font-semibold">
                {orderKindLabel(order)} {formatOrderNumber(order.number)}
              </h2>
            </div>
          )}
          <div className="flex flex-wrap gap-1.5 lg:justify-end">
            <OrderStatusBadge order={order} />
            <OrderPaymentBadge order={order} now={now} />
            {!isConditional && deliveryType !== 'none' && <OrderDeliveryBadge order={order} />}
            {order.createdOffline && <Badge>Feita sem internet</Badge>}
          </div>
        </div>

        <div className="flex flex-wrap items-end justify-between gap-x-4">
          <p>
            <span className="block text-caption text-ink-2">Total</span>
            <Money cents={order.totalCents} size="xl" className="text-[2.25rem]/tight" />
          </p>
          {permissions.due > 0 && !isCanceled && paidCents > 0 && (
            <p className="pb-1 font-figures text-figure-lg font-semibold text-warning">
              Falta {money(permissions.due)}
            </p>
          )}
        </div>

        {isLent(order) && (
          <Notice>
            <ConditionalDueLabel dueAt={order.conditionalDueAt} now={now} />
            <p>
              As peças estão com a cliente. Ao fechar, marque o que voltou; o restante vira venda.
            </p>
          </Notice>
        )}
        {showsProgress && <OrderProgress order={order} />}
        {(permissions.awaitsOnline || permissions.needsFreight) && (
          <Notice tone="warning" title={permissions.needsFreight && 'Frete a combinar'}>
            {permissions.awaitsOnline
              ? paymentDeadlineText(order, now, timezone)
              : 'Informe o valor antes de enviar. Depois de concluir o pedido, não dá mais para cobrar o frete.'}
          </Notice>
        )}
        {missing.length > 0 && (
          <Notice tone="warning" title="Falta no estoque:">
            <p className="whitespace-pre-line">{missing.map(missingLine).join('\n')}</p>
          </Notice>
        )}
        <ChargeAlert order={order} />
        {isCanceled && (
          <Notice tone="danger">
            <b className="font-semibold">Cancelado</b>
            {order.canceledAt && ` em ${formatDateTime(order.canceledAt, timezone)}`}.
            {order.cancelReason && ` Motivo: ${order.cancelReason}`}
          </Notice>
        )}
      </div>
      {actions && <div className="flex gap-2 border-t border-line p-4 sm:px-5">{actions}</div>}
    </Card>
  );
}

/** Formats a piece that is missing in stock: "5 × Vestido longo (M)". */
const missingLine = (piece: MissingPiece) =>
  `${formatQuantity(piece.quantity, piece.unit)} × ${goodsName(piece)}`;

function ChargeAlert({ order: { charges } }: { order: Order }) {
  const alert = charges.find((charge) => charge.alert)?.alert;
  return alert && <Notice tone="warning">{alert.message}</Notice>;
}
