import type { OutputOf, orderCreateSchema, SalesSettings } from '@torvi/contracts';
import type { StoredCustomer } from '../../customers/customers.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';

export type SentOrder = OutputOf<typeof orderCreateSchema>;

/** Order that is about to be booked: the request, with its items and customer from the database. */
export interface Draft {
  sent: SentOrder;
  items: StoredOrderItem[];
  customer: StoredCustomer | undefined;
  sales: SalesSettings;
  /** True: the sale was made offline, so goods and money have already changed hands. */
  isPast: boolean;
}

/** Tells whether the goods are sold at once, unlike those of a conditional or an order to prepare. */
export function isSale({ sent }: Draft): boolean {
  return sent.complete && !sent.conditional;
}
