import type { QueryKey } from '@tanstack/react-query';
import type { LiveEventName, LiveEvents } from '@torvi/contracts';
import { meKey } from '#core/platform/pageOwner.ts';
import {
  type AnnouncementSettings,
  announceCatalogOrder,
  announcePayment,
} from './announcements.ts';

export interface Effect<Data> {
  /** Beginnings of query keys, such as `['orders']`. Cached data under these keys is outdated after the event. */
  outdated: readonly QueryKey[];
  /**
   * Passes the event on to the open screens, and tells the user about it. `telling` is null if another tab tells the
   * user.
   */
  announce?: (data: Data, telling: AnnouncementSettings | null) => void;
}

export type HandledLiveEvent = Exclude<LiveEventName, 'ready'>;

const orders = ['orders'];
const payments = ['payments'];
/** Customer records include what each customer has bought and owes. */
const customers = ['customers'];
const dashboard = ['dashboard'];
const finance = ['finance'];
const cashRegister = ['finance', 'cash'];

export const effects: { readonly [Name in HandledLiveEvent]: Effect<LiveEvents[Name]> } = {
  'order.created': {
    outdated: [orders, customers, dashboard, cashRegister],
    announce: announceCatalogOrder,
  },
  'order.updated': { outdated: [orders, payments, customers, dashboard, cashRegister] },
  'payment.received': {
    outdated: [orders, payments, dashboard, finance],
    announce: announcePayment,
  },
  'customer.updated': { outdated: [customers, orders] },
  'cash.updated': { outdated: [cashRegister] },
  'stock.low': { outdated: [['products'], ['stock']] },
  'notification.created': { outdated: [['notifications'], meKey] },
  // Permissions affect the content of every response, so all cached data is outdated.
  'member.updated': { outdated: [[]] },
  // The store's settings determine the delivery costs.
  'company.updated': { outdated: [meKey, ['shipping']] },
};

export const handledLiveEvents = Object.keys(effects) as readonly HandledLiveEvent[];
