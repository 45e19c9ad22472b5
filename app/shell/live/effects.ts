import type { QueryKey } from '@tanstack/react-query';
import type { LiveEventName, LiveEvents } from '@torvi/contracts';
import { meKey } from '#core/session/sessionCache.ts';
import { type AnnouncementSettings, announceOrder, announcePayment } from './announcements.ts';

export interface Effect<Data> {
  /** Every cached query whose key begins with one of these. */
  outdated: readonly QueryKey[];
  /** Without `telling` another tab tells it. */
  announce?: (data: Data, telling: AnnouncementSettings | null) => void;
}

export type HandledLiveEvent = Exclude<LiveEventName, 'ready'>;

const orders = ['orders'];
const payments = ['payments'];
/** Customers tell what each of them bought and owes. */
const customers = ['customers'];
const dashboard = ['dashboard'];
const finance = ['finance'];
const cashRegister = ['finance', 'cash'];

/** What each live event changes on the open screens. */
export const effects: { readonly [Name in HandledLiveEvent]: Effect<LiveEvents[Name]> } = {
  'order.created': {
    outdated: [orders, customers, dashboard, cashRegister],
    announce: announceOrder,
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
  // Permissions decide what every answer holds.
  'member.updated': { outdated: [[]] },
  // Its settings say what a delivery costs.
  'company.updated': { outdated: [meKey, ['shipping']] },
};

export const handledLiveEvents = Object.keys(effects) as readonly HandledLiveEvent[];
