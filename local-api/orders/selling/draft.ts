import {
  isPaidFor,
  type OrderStatus,
  type OutputOf,
  type orderCreateSchema,
  type SalesSettings,
} from '@torvi/contracts';
import type { StoredCustomer } from '../../customers/customers.ts';
import type { StoredOrder, StoredOrderItem } from '../StoredOrder.ts';

export type SentOrder = OutputOf<typeof orderCreateSchema>;

/** An order that is about to be booked: what was sent, and what the shop knows about it. */
export interface Draft {
  sent: SentOrder;
  items: StoredOrderItem[];
  customer: StoredCustomer | undefined;
  sales: SalesSettings;
  /** It waited on the device: goods and money have changed hands. */
  isPast: boolean;
}

/** Neither an order to prepare nor pieces that are lent. */
export function isSale({ sent }: Draft): boolean {
  return sent.complete && !sent.conditional;
}

/** With her money the shop takes an order on: nobody else is sold what a customer has paid for. */
export function firstStatus(draft: Draft, paid: Pick<StoredOrder, 'payments'>): OrderStatus {
  if (isSale(draft)) return 'completed';
  return !draft.sent.conditional && isPaidFor(paid) ? 'confirmed' : 'open';
}
