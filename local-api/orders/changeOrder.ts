import { randomUUID } from 'node:crypto';
import type { OrderEvent } from '@torvi/contracts';
import type { ChangeOf } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { orders, type StoredOrder } from './orders.ts';

type Happening = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** Writes a change and, where something happened, its entry in the history. Tells the open pages. */
export function changeOrder(
  call: Call,
  { id, events }: StoredOrder,
  change: ChangeOf<StoredOrder>,
  happening?: Happening,
): StoredOrder {
  call.outbox.publish(call.storeId, 'order.updated', {});
  if (!happening) return orders.change(call.db, id, change);
  return orders.change(call.db, id, {
    ...change,
    events: [...events, orderEvent(call, happening)],
  });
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
