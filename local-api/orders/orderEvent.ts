/*
 * Builds one entry for an order's history.
 */
import { randomUUID } from 'node:crypto';
import type { OrderEvent } from '@torvi/contracts';
import type { Call } from '../server/call.ts';

export type Happening = Pick<OrderEvent, 'type'> &
  Partial<Pick<OrderEvent, 'toStatus' | 'message' | 'createdAt'>>;

/** An entry for an order's history, by whoever calls. */
export function orderEvent(call: Call, happening: Happening): OrderEvent {
  // `happening` may replace the defaults above it, but not the id and user name, which come after
  // the spread.
  return {
    toStatus: null,
    message: null,
    createdAt: new Date().toISOString(),
    ...happening,
    id: randomUUID(),
    userName: call.user.name,
  };
}
