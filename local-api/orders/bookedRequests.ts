import { Collection } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { orders, type StoredOrder } from './orders.ts';

/** Which order came of a device's request. Its id is the store's and the request's. */
const bookedRequests = new Collection<{ id: string; orderId: string }>('booked_requests');

const idOf = (call: Call, requestId: string) => `${call.storeId}/${requestId}`;

export function orderOfRequest(call: Call, requestId: string | undefined): StoredOrder | undefined {
  if (!requestId) return undefined;
  return orders.get(call.db, bookedRequests.get(call.db, idOf(call, requestId))?.orderId);
}

export function rememberRequest(call: Call, requestId: string | undefined, orderId: string) {
  if (requestId) bookedRequests.put(call.db, { id: idOf(call, requestId), orderId });
}
