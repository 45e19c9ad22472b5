import type { OutputOf, orderCreateSchema, SalesSettings } from '@torvi/contracts';
import type { StoredCustomer } from '../../customers/customers.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';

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
