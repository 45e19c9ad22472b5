import type { ChangeOf } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { type Happening, orderEvent } from './orderEvent.ts';
import { orders, type StoredOrder } from './orders.ts';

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
