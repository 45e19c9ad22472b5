import * as v from 'valibot';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { OrderSource } from '../orders/status.ts';
import { tokenField } from '../schema/pieces.ts';

type NoData = Record<string, never>;

/** What the server tells the open pages of a store, each event with its data. */
export interface LiveEvents {
  /** The stream is open. Before that, nothing was told for so long. */
  ready: { quietMs?: number };
  'order.created': { orderId: string; number: number; source: OrderSource };
  'order.updated': NoData;
  'payment.received': {
    orderId?: string;
    number?: number;
    method?: PaymentMethodType;
    amountCents?: number;
    /** False for a payment that should not be heard. */
    sound?: boolean;
    /** The user who took it, and needs no telling. */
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

/** Each ticket opens the stream once. */
export const liveEventsQuerySchema = v.object({ ticket: tokenField });
