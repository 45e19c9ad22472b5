/*
 * Renders one board order as a list item for narrow screens, and exports the text and name pieces
 * that the table row reuses. A single link is stretched over the card. The action buttons sit in a
 * container raised above it with z-1, and without that the link would catch their clicks. The
 * summary line gives open issues precedence over the items.
 */
import {
  countLabel,
  formatOrderNumber,
  formatRelativeTime,
  type OrderListItem,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { ConditionalDueLabel } from '../shared/badges/ConditionalDueLabel.tsx';
import { OrderSourceIcon } from '../shared/badges/OrderSourceIcon.tsx';
import { OrderStatusBadge } from '../shared/badges/OrderStatusBadge.tsx';
import { PaymentWords } from '../shared/badges/PaymentWords.tsx';
import { deliveryChipInfo } from '../shared/deliveryChip.ts';
import { NoteLine } from '../shared/NoteLine.tsx';
import { openIssuesText } from '../shared/orderFacts.ts';
import { ActivityHighlight } from './ActivityHighlight.tsx';
import { type BoardOrderProps, NextActionButton, WhatsappButton } from './OrderActions.tsx';

/** Shows an order of the board as a card, for screens that are too narrow for the table. */
export function OrderCard(props: BoardOrderProps) {
  // The props are also kept whole because NextActionButton receives all of them through a spread,
  // while the rest of the card needs just these three.
  const { order, now, activity } = props;
  const { timezone } = useMe().company;
  // This drives two things: the warning colour when it is truthy, and the text itself. The text
  // falls back to the items with ??, so the items appear when this is null or undefined.
  const openPoints = openIssuesText(order);
  return (
    <li className="relative isolate grid grid-cols-1 content-start gap-1.5 border-b border-line bg-surface p-4 md:rounded-2xl md:border md:shadow-card">
      <ActivityHighlight kind={activity} />
      {/* This link covers the whole card, so that a click anywhere except on a button opens the order. */}
      <Link
        to={paths.order(order.id)}
        aria-label={linkName(order)}
        className="absolute inset-0 rounded-[inherit] -outline-offset-2 active:bg-ink/4"
      />
      <div className="flex items-baseline justify-between gap-3">
        <CustomerName order={order} />
        <Money cents={order.totalCents} size="lg" className="shrink-0" />
      </div>
      <p className={cx('cut text-label', openPoints ? 'font-medium text-warning' : 'text-ink-2')}>
        {openPoints ?? itemsText(order)}
      </p>
      <NoteLine order={order} />
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5 pt-0.5">
        <OrderStatusBadge order={order} short />
        <PaymentWords order={order} now={now} />
        {order.isConditional && <ConditionalDueLabel dueAt={order.conditionalDueAt} now={now} />}
      </div>
      <div className="mt-1 flex items-center gap-2">
        <div className="grid min-w-0 grow gap-1 text-caption text-ink-2">
          <p className="flex items-center gap-1.5 tabular-nums">
            <OrderSourceIcon source={order.source} />
            {formatOrderNumber(order.number)} · {formatRelativeTime(order.createdAt, now, timezone)}
          </p>
          {!order.isConditional && <DeliveryLine order={order} now={now} />}
        </div>
        <div className="relative z-1 flex items-center gap-1">
          <WhatsappButton order={order} />
          <div className="w-36 empty:hidden">
            <NextActionButton {...props} compact />
          </div>
        </div>
      </div>
    </li>
  );
}

/** Returns the label for the link to an order, for screen readers. */
export function linkName({ number, customerName }: OrderListItem): string {
  // A missing or empty customer name drops the " de ..." part, so the label ends after the order
  // number. In the card this label is the link's entire accessible name, as the link has no
  // content of its own.
  return `Abrir pedido ${formatOrderNumber(number)}${customerName ? ` de ${customerName}` : ''}`;
}

/**
 * A missing name still gets a muted line, so the card and the row keep their shape. The text can
 * wrap at any character and is cut after two lines, which keeps a long unbroken name from widening
 * the layout.
 */
export function CustomerName({ order: { customerName } }: { order: OrderListItem }) {
  return customerName ? (
    <p className="line-clamp-2 min-w-0 font-semibold wrap-anywhere">{customerName}</p>
  ) : (
    <p className="font-medium text-ink-3">Cliente não informado</p>
  );
}

/**
 * The || also skips an empty preview, not just a missing one. With itemsPreview '' and itemsCount
 * 3, the 3 goes to countLabel together with the singular and plural words.
 */
export const itemsText = ({ itemsPreview, itemsCount }: OrderListItem) =>
  itemsPreview || countLabel(itemsCount, 'item', 'itens');

/** Shows how the order is delivered. For conditionals, shows the return date instead. */
export function DeliveryLine({ order, now }: { order: OrderListItem; now: number }) {
  // The table row relies on this branch. The card never reaches it, because it shows the due label
  // next to the status badge and leaves this component out for conditionals.
  if (order.isConditional) {
    return (
      <ConditionalDueLabel
        dueAt={order.conditionalDueAt}
        now={now}
        className="shrink-0 whitespace-nowrap"
      />
    );
  }
  // Icon is capitalised because JSX treats a lowercase tag as an HTML element. The icon is hidden
  // from screen readers since the label beside it says the same.
  const { label, title, Icon } = deliveryChipInfo(order);
  return (
    <span title={title} className="flex shrink-0 items-center gap-1.5">
      <Icon aria-hidden="true" className="mx-0.5 size-4" />
      {label}
    </span>
  );
}
