import * as v from 'valibot';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { OrderSource } from '../orders/status.ts';
import { tokenField } from '../schema/pieces.ts';

type NoData = Record<string, never>;

/** Events that the server sends to the open pages of a store, with their data. */
export interface LiveEvents {
  /**
   * First event of a stream. `quietMs`: milliseconds since the store's last event. If the page was already open at that
   * time, it may have missed this event. Absent: there was no event since the server started.
   */
  ready: { quietMs?: number };
  'order.created': { orderId: string; number: number; source: OrderSource };
  'order.updated': NoData;
  'payment.received': {
    orderId?: string;
    number?: number;
    method?: PaymentMethodType;
    amountCents?: number;
    /** False: the app plays no sound. */
    sound?: boolean;
    /** Id of the user who took the payment. This user isn't notified. */
    takenBy?: string;
  };
  'customer.updated': NoData;
  'cash.updated': NoData;
  'stock.low': NoData;
  'notification.created': NoData;
  'member.updated': NoData;
  'company.updated': NoData;
}

export type LiveEventName = keyof LiveEvents;

/** Query for opening the event stream. A ticket can be used only once. */
export const liveEventsQuerySchema = v.object({ ticket: tokenField });
