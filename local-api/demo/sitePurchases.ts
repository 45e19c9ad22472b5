/*
 * Creates catalogue orders that are paid online and plays out what happens to each payment. It
 * works in two stages: `siteOrders` only builds the orders, and `paySiteOrders` needs them to be
 * saved by then, because it looks each one up by its id. For each order it asks for a charge,
 * brings the provider to the planned outcome, copies the result to the charge and, if money
 * arrived, updates the order. The provider must act first, since the fees and failure reasons are
 * read from it.
 */
import type { OnlinePaymentMethod } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { orderEvent } from '../orders/changeOrder.ts';
import { keepOrder, type NewOrder } from '../orders/keepOrder.ts';
import { orders } from '../orders/orders.ts';
import type { StoredOrder } from '../orders/StoredOrder.ts';
import { charges, type StoredCharge } from '../payments/charges.ts';
import { provider } from '../payments/provider.ts';
import { alertFor, sitePayment } from '../payments/syncCharge.ts';
import { Chance } from './chance.ts';
import { momentOf } from './moments.ts';
import { askToPay } from './onlinePayments.ts';
import { type DemoTrade, orderOf } from './orderOf.ts';

interface SitePurchase {
  daysAgo: number;
  /** Time within the opening hours: 0 is opening time, 1 is closing time. */
  part: number;
  /**
   * Index in `shop.customers`. The highest one used is 34, so 35 customers are needed. Without a
   * customer, an order has no delivery address and no quote.
   */
  customer: number;
  end: 'paid' | 'paidLate' | 'refunded' | 'expired' | 'canceled' | 'refused';
  /**
   * Pix if absent.
   */
  method?: OnlinePaymentMethod;
  installments?: number;
  delivery?: 'delivery';
}

const purchase = (
  daysAgo: number,
  part: number,
  customer: number,
  end: SitePurchase['end'],
  more: Pick<SitePurchase, 'method' | 'installments' | 'delivery'> = {},
): SitePurchase => ({ daysAgo, part, customer, end, ...more });

const card = { method: 'credit_card' } as const;
const boleto = { method: 'boleto' } as const;
const delivery = { delivery: 'delivery' } as const;

/** Catalogue orders with online payment, the oldest first. */
const purchases: readonly SitePurchase[] = [
  purchase(29, 0.3, 12, 'paid'),
  purchase(27, 0.6, 30, 'paid', { ...card, installments: 3, ...delivery }),
  purchase(26, 0.1, 17, 'expired'),
  purchase(25, 0.7, 5, 'paid', delivery),
  purchase(23, 0.5, 22, 'paid', card),
  purchase(21, 0.2, 33, 'refused', card),
  purchase(20, 0.8, 11, 'paid'),
  purchase(19, 0.4, 27, 'paid', boleto),
  purchase(17, 0.3, 8, 'refunded', card),
  purchase(15, 0.6, 19, 'paid', delivery),
  purchase(14, 0.1, 31, 'paid', { ...card, installments: 2 }),
  purchase(13, 0.7, 14, 'canceled'),
  purchase(12, 0.2, 6, 'paid'),
  purchase(10, 0.5, 28, 'paid', { ...card, ...delivery }),
  purchase(9, 0.4, 16, 'expired'),
  purchase(8, 0.6, 23, 'paid'),
  purchase(7, 0.2, 12, 'paid', delivery),
  purchase(6, 0.3, 32, 'refunded'),
  purchase(5, 0.1, 20, 'paid'),
  purchase(3, 0.7, 13, 'paid', { ...card, installments: 4 }),
  purchase(2, 0.4, 26, 'paidLate'),
  purchase(1, 0.3, 34, 'paid'),
];

const expiredReason = 'O prazo para pagar pelo site acabou.';
/**
 * `paid` and `refused` have no reason here, because those orders end as completed.
 */
const cancelReasons = {
  expired: expiredReason,
  paidLate: expiredReason,
  canceled: 'Cliente desistiu da compra.',
  refunded: 'Peça com defeito, sem outra igual para trocar.',
};

interface SiteOrder {
  order: NewOrder;
  purchase: SitePurchase;
}

/** Builds the orders for these purchases, without saving them. */
export function siteOrders(db: Db, shop: DemoTrade): SiteOrder[] {
  // These orders use a separate sequence of random numbers. With the shared sequence, they would change the sales at
  // the counter.
  const chance = new Chance();
  return purchases.map((purchase) => {
    const { daysAgo, part, customer, end, delivery = 'pickup', installments = 1 } = purchase;
    // A refused card still leads to a sale, because a Pix payment follows it. The other outcomes
    // leave a canceled order, even `paidLate`, where the money arrives after the cancellation.
    const isSold = end === 'paid' || end === 'refused';
    const deal = {
      source: 'catalog',
      status: isSold ? 'completed' : 'canceled',
      createdAt: momentOf(daysAgo, part),
      customer: shop.customers[customer],
      delivery,
      ...(!isSold && { cancelReason: cancelReasons[end] }),
    } as const;
    // The order is built again until its total allows instalments of at least R$ 40 each.
    let order = orderOf(db, shop, deal, chance);
    // Four instalments need a total of at least 16000 cents, and a single payment at least 4000.
    // Each new attempt takes more random numbers, so changing this limit or an `installments`
    // value also changes the orders after it.
    while (order.totalCents < installments * 40_00) order = orderOf(db, shop, deal, chance);
    // The deal has no payment method, so the order has no payments until `paySiteOrders` adds one.
    return { purchase, order: { ...order, payOnline: true } };
  });
}

/** Adds the payments, failures and refunds to the saved orders. */
export function paySiteOrders(db: Db, booked: readonly SiteOrder[]) {
  for (const { order, purchase } of booked) {
    const stored = orders.get(db, order.id);
    // An order that wasn't saved is skipped.
    if (stored) payOrder(db, stored, purchase);
  }
}

function payOrder(db: Db, order: StoredOrder, { end, method = 'pix', installments }: SitePurchase) {
  // All times below are minutes after the order was created.
  const after = (minutes: number) =>
    new Date(Date.parse(order.createdAt) + minutes * 60_000).toISOString();
  // `at` moves the start and the deadline together. A boleto can be paid for three days, other
  // methods for 30 minutes, so a Pix charge asked for at minute 6 expires at minute 36.
  const ask = (asked: { method: OnlinePaymentMethod; paysAt?: string }, at = 0) =>
    askToPay(db, order, {
      ...asked,
      ...(installments && { installments }),
      createdAt: after(at),
      expiresAt: after(at + (asked.method === 'boleto' ? 3 * 24 * 60 : 30)),
    });
  const close = (charge: StoredCharge, status: StoredCharge['status'], at: number) => {
    // The reason comes from the provider, so a refusal or cancellation must be made there before
    // the charge is closed.
    const failureReason = provider.ask(db, charge.providerChargeId).failureReason;
    const canceledAt = after(at);
    charges.change(db, charge.id, { status, canceledAt, lastSyncedAt: canceledAt, failureReason });
  };

  switch (end) {
    case 'expired':
      // Closes at minute 30, exactly when a Pix or card charge expires.
      return close(ask({ method }), 'expired', 30);
    case 'canceled': {
      const charge = ask({ method });
      provider.cancel(db, charge.providerChargeId);
      // Minute 20 is still before the deadline, so this is a cancellation and not an expiry.
      return close(charge, 'canceled', 20);
    }
    case 'refused': {
      // After the refusal, the customer pays with Pix.
      const charge = ask({ method });
      provider.refuse(db, charge.providerChargeId);
      // The failed charge is closed at minute 2, before the Pix charge is created at minute 6 and
      // paid at minute 9.
      close(charge, 'failed', 2);
      return receive(db, order, ask({ method: 'pix', paysAt: after(9) }, 6));
    }
    case 'paid':
    case 'refunded':
      return receive(
        db,
        order,
        ask({ method, paysAt: after(4) }),
        end === 'refunded' ? after(40) : null,
      );
    case 'paidLate':
      // Minute 52 is after the 30-minute deadline and after the order's cancellation event at
      // minute 35.
      return receive(db, order, ask({ method, paysAt: after(52) }));
  }
}

/** Saves a payment that the provider has received, and its refund if `refundedAt` is given. */
function receive(
  db: Db,
  order: StoredOrder,
  charge: StoredCharge,
  refundedAt: string | null = null,
) {
  const { id, method, providerChargeId } = charge;
  // Read before the refund, so these are the fee and net amount of the payment itself.
  const { paidAt, feeCents, netCents } = provider.ask(db, providerChargeId);
  // If the provider has no payment, neither the charge nor the order is changed.
  if (!paidAt) return;
  if (refundedAt) provider.refund(db, providerChargeId, charge.amountCents);
  // The charge must be saved before the order, because booking the payment reads the fee from the charge.
  charges.change(db, id, {
    status: refundedAt ? 'refunded' : 'paid',
    paidWith: method,
    paidAt,
    feeCents,
    netCents,
    refundedAt,
    lastSyncedAt: refundedAt ?? paidAt,
    alert: refundedAt ? null : alertFor(order, charge),
  });
  const hand = { user: { name: 'Pagamento online' } };
  // ISO times in the same format sort correctly as text. A payment at minute 4 thus lands between
  // the creation and the next status at minute 35, and a refund at minute 40 comes after the
  // cancellation.
  const events = [
    ...order.events,
    orderEvent(hand, { type: 'payment_added', createdAt: paidAt }),
    ...(refundedAt ? [orderEvent(hand, { type: 'payment_refunded', createdAt: refundedAt })] : []),
  ].sort((a, b) => a.createdAt.localeCompare(b.createdAt));
  // A refunded payment stays on the order, marked as canceled, while `paidOnline` becomes false.
  const payments = [{ ...sitePayment(charge, paidAt), canceledAt: refundedAt }];
  keepOrder(db, { ...order, events, payments, paidOnline: refundedAt === null });
}
