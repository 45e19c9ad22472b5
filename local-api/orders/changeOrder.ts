import { randomUUID } from 'node:crypto';
import type { OrderEvent } from '@torvi/contracts';
import { type ChangeOf, changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Outbox } from '../server/outbox.ts';
import { keepOrder } from './keepOrder.ts';
import type { StoredOrder } from './StoredOrder.ts';

type Happening = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** Who changes an order: whoever calls, or a part of the house that acts by itself. */
export interface Hand {
  db: Db;
  outbox: Outbox;
  user: { name: string };
}

/** Writes a change and, where something happened, its entry in the history. Tells the open pages. */
export function changeOrder(
  hand: Hand,
  order: StoredOrder,
  change: ChangeOf<StoredOrder>,
  happening?: Happening,
): StoredOrder {
  hand.outbox.publish(order.companyId, 'order.updated', {});
  const events = happening ? [...order.events, orderEvent(hand, happening)] : order.events;
  return keepOrder(hand.db, changed(order, { ...change, events }));
}

/** An entry for an order's history. */
export function orderEvent(hand: Pick<Hand, 'user'>, happening: Happening): OrderEvent {
  return {
    toStatus: null,
    message: null,
    createdAt: new Date().toISOString(),
    ...happening,
    id: randomUUID(),
    userName: hand.user.name,
  };
}
