import { formatQuantity, type Order, type OrderItem, remainingQty } from '@torvi/contracts';
import { Badge, Card, CardBody, CardHeader, cx, Thumbnail } from '@torvi/ui';
import { Money } from '#core/money/Money.tsx';
import { VariantBadge } from '#features/products/shared/VariantBadge.tsx';
import { returnedText } from '../../shared/orderFacts.ts';
import { OrderTotals, type OrderTotalsProps } from './OrderTotals.tsx';

export function ItemsCard(props: OrderTotalsProps) {
  const { order } = props;
  return (
    <Card>
      <CardHeader title={`Itens (${order.items.length})`} />
      <CardBody className="pt-1 sm:pt-1">
        <ul className="divide-y divide-line border-b border-line">
          {order.items.map((item) => (
            <OrderItemRow key={item.id} item={item} order={order} />
          ))}
        </ul>
        <OrderTotals {...props} />
      </CardBody>
    </Card>
  );
}

function OrderItemRow({ item, order }: { item: OrderItem; order: Order }) {
  const { name, variantName, unit, quantity, returnedQty, sku, notes } = item;
  const remaining = remainingQty(item);
  const isBack = remaining <= 0;
  const shownQty = order.isConditional && !isBack ? remaining : quantity;
  return (
    <li className="flex items-start gap-3 py-3">
      <Thumbnail name={name} src={item.imageUrl} size={48} />
      <div className="min-w-0 grow">
        <div className="flex flex-wrap items-baseline gap-x-3">
          <p
            className={cx(
              'min-w-0 grow basis-32 font-medium wrap-anywhere',
              isBack && 'text-ink-3 line-through',
            )}
          >
            {name}
          </p>
          <Money
            cents={item.totalCents}
            className={cx('ml-auto shrink-0', isBack && 'text-ink-3')}
          />
        </div>
        <div className="mt-0.5 flex flex-wrap items-center gap-x-2 gap-y-1 text-caption text-ink-2">
          {variantName && <VariantBadge name={variantName} />}
          <span className="tabular-nums">
            {`${formatQuantity(shownQty, unit)} x `}
            <Money
              cents={item.unitPriceCents}
              oldCents={item.listPriceCents}
              size="sm"
              className="text-caption font-normal"
            />
            {sku && (
              <>
                {'\u00a0· '}
                <span className="font-mono text-micro text-ink-3">{sku}</span>
              </>
            )}
          </span>
          {returnedQty > 0 && (
            <Badge tone="warning">
              {order.isConditional && !isBack
                ? returnedText(item)
                : `${formatQuantity(returnedQty, unit)} ${returnedQty === 1 ? 'devolvida' : 'devolvidas'}`}
            </Badge>
          )}
        </div>
        {notes && <p className="mt-1 text-caption text-ink-2">Obs.: {notes}</p>}
      </div>
    </li>
  );
}
