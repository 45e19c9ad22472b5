import type { Call } from '../../server/call.ts';
import { orders } from '../orders.ts';
import { settledReader } from '../payments/owedOnAccount.ts';
import { setStatus } from './setStatus.ts';

/** What a customer has ordered on her account is taken on once she has paid it there. */
export function takeOnSettled(call: Call, customerId: string) {
  const isSettled = settledReader(call.db);
  const waiting = { customerId, status: 'open', isConditional: false } as const;
  for (const order of orders.find(call.db, waiting)) {
    // Orders of the site wait for the shop to look at them.
    if (order.source === 'catalog' || !isSettled(order)) continue;
    setStatus(call, order, { status: 'confirmed' });
  }
}
