import { randomUUID } from 'node:crypto';
import type { OrderEvent } from '@torvi/contracts';
import { type ChangeOf, changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { keepOrder } from './keepOrder.ts';
import type { StoredOrder } from './orders.ts';

type Happening = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** Writes a change and, where something happened, its entry in the history. Tells the open pages. */
export function changeOrder(
  call: Call,
  order: StoredOrder,
  change: ChangeOf<StoredOrder>,
  happening?: Happening,
): StoredOrder {
  call.outbox.publish(call.storeId, 'order.updated', {});
  const events = happening ? [...order.events, orderEvent(call, happening)] : order.events;
  return keepOrder(call.db, changed(order, { ...change, events }));
}

/** An entry for an order's history, by whoever calls. */
export function orderEvent(call: Call, happening: Happening): OrderEvent {
  return {
    toStatus: null,
    message: null,
    createdAt: new Date().toISOString(),
    ...happening,
    id: randomUUID(),
    userName: call.user.name,
  };
}
