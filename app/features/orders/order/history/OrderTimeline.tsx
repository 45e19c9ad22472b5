/*
 * Turns the events of an order into timeline entries. Each entry combines texts from
 * `historyTexts.ts` with an icon chosen here and a line giving the time and, where known, who
 * acted.
 */
import { formatDateTime, joined, type Order, type OrderEvent } from '@torvi/contracts';
import { Timeline } from '@torvi/ui';
import type { ReactNode } from 'react';
import { orderSourceIcons } from '#core/money/icons.ts';
import ArrowUUpLeft from '~icons/ph/arrow-u-up-left-bold';
import Check from '~icons/ph/check-bold';
import CreditCard from '~icons/ph/credit-card-bold';
import Package from '~icons/ph/package-bold';
import Truck from '~icons/ph/truck-bold';
import X from '~icons/ph/x-bold';
import { eventActorText, eventMessageText, eventTexts } from './historyTexts.ts';

/** Shows the history of an order, newest event first. */
export function OrderTimeline({ order, timeZone }: { order: Order; timeZone: string }) {
  if (order.events.length === 0) return <p className="text-ink-3">Sem movimentações.</p>;
  // `toReversed` returns a new array, so the order's own list keeps its sequence. Newest first
  // relies on the events arriving oldest first.
  return (
    <Timeline
      items={order.events.toReversed().map((event) => ({
        id: event.id,
        ...eventTexts(event, order),
        icon: iconOf(event, order),
        description: <EventDetails event={event} timeZone={timeZone} />,
      }))}
    />
  );
}

/**
 * The message is optional; the date is always shown, in the time zone passed in.
 */
function EventDetails({ event, timeZone }: { event: OrderEvent; timeZone: string }) {
  const message = eventMessageText(event.message);
  const actor = eventActorText(event.userName);
  return (
    <>
      {message && <p className="text-ink-2">{message}</p>}
      <p className="tabular-nums">
        {joined(' · ', [formatDateTime(event.createdAt, timeZone), actor])}
      </p>
    </>
  );
}

/**
 * The first match wins, so specific types must stay above the general ones. `payment_added` gets a
 * check mark only because it is tested before the `payment` prefix, which gives other payment
 * events a card.
 */
function iconOf({ type, toStatus }: OrderEvent, { source }: Order): ReactNode {
  if (type === 'created') {
    const Source = orderSourceIcons[source];
    return <Source />;
  }
  if (type === 'canceled') return <X />;
  if (type === 'payment_added') return <Check />;
  if (type.startsWith('payment')) return <CreditCard />;
  if (type.startsWith('tracking') || toStatus === 'shipped') return <Truck />;
  if (type === 'items_returned' || type === 'conditional_closed') return <ArrowUUpLeft />;
  // Events that match nothing above are judged by the status they lead to, with a check mark as
  // the fallback.
  return toStatus === 'in_progress' || toStatus === 'ready' ? <Package /> : <Check />;
}
