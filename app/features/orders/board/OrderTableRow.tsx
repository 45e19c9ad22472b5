/*
 * Renders the same order data as the card, spread over six table cells, and takes the name, items
 * text, link label and delivery line from the card's module so that both layouts stay in step.
 * Clicks on the row go to followRowLink, while the real link with the order's address sits in the
 * first cell around the icon and number. The activity highlight is placed inside that cell too,
 * because a table row may only have cells as children.
 */
import { formatOrderNumber, formatRelativeTime } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { followRowLink } from '#core/navigation/followRowLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { OrderSourceIcon } from '../shared/badges/OrderSourceIcon.tsx';
import { OrderStatusBadge } from '../shared/badges/OrderStatusBadge.tsx';
import { PaymentWords } from '../shared/badges/PaymentWords.tsx';
import { NoteLine } from '../shared/NoteLine.tsx';
import { openIssuesText } from '../shared/orderFacts.ts';
import { ActivityHighlight } from './ActivityHighlight.tsx';
import { type BoardOrderProps, NextActionButton, WhatsappButton } from './OrderActions.tsx';
import { CustomerName, DeliveryLine, itemsText, linkName } from './OrderCard.tsx';

/** Shows an order of the board as a table row, for wide screens. */
export function OrderTableRow(props: BoardOrderProps) {
  // Here, too, the whole props object is passed on to NextActionButton, this time with compact set
  // to false.
  const { order, now, activity } = props;
  // Relative times are formatted in the company's time zone, not in that of the browser.
  const { timezone } = useMe().company;
  // Open issues replace the items text after the dot and turn it to the warning colour. The
  // delivery line before the dot stays in both cases, and for a conditional it carries the return
  // date, which has no other place in the row.
  const openPoints = openIssuesText(order);
  return (
    <tr
      onClick={followRowLink}
      className="relative h-16 cursor-pointer border-t border-line transition-colors duration-fast hover:bg-surface-2 [&>td]:px-2 [&>td]:py-2"
    >
      <td className="pl-4! text-label">
        <ActivityHighlight kind={activity} />
        <Link
          to={paths.order(order.id)}
          aria-label={linkName(order)}
          className="relative flex items-center gap-1.5 font-medium tabular-nums"
        >
          <OrderSourceIcon source={order.source} />
          {formatOrderNumber(order.number)}
        </Link>
        <span className="relative text-caption text-ink-2">
          {formatRelativeTime(order.createdAt, now, timezone)}
        </span>
      </td>
      <td>
        <div className="relative min-w-0">
          <CustomerName order={order} />
          <span className="flex min-w-0 items-center gap-1 text-caption text-ink-2">
            <DeliveryLine order={order} now={now} />
            <span className={cx('cut', openPoints && 'font-medium text-warning')}>
              · {openPoints ?? itemsText(order)}
            </span>
          </span>
          <NoteLine order={order} className="text-caption" />
        </div>
      </td>
      <td>
        <PaymentWords stacked order={order} now={now} className="relative" />
      </td>
      <td>
        <OrderStatusBadge order={order} short className="relative" />
      </td>
      <td className="text-right">
        <Money cents={order.totalCents} className="relative" />
      </td>
      <td className="pr-4!">
        <span className="relative flex items-center justify-end gap-1">
          <WhatsappButton order={order} />
          <span className="w-38 shrink-0">
            <NextActionButton {...props} compact={false} />
          </span>
        </span>
      </td>
    </tr>
  );
}
