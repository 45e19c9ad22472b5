/*
 * Turns a `Deal` (when, where and to whom something was sold) into a complete order that isn't
 * saved yet. The products come first, because their subtotal decides the delivery quote and the
 * coupon, and both of these feed the final totals. The payment then uses the final total, and the
 * history supplies the time at which the order ended. Random choices are taken from `chance` in a
 * fixed sequence, so moving, adding or removing a draw changes the choices after it. Companion
 * products use `shop.whim` instead.
 */
import { randomUUID } from 'node:crypto';
import {
  computeSaleTotals,
  type DeliveryAddress,
  defaultPaymentMethods,
  isFractionalUnit,
  nextOrderStatus,
  type OrderEvent,
  type OrderStatus,
  type PaymentMethodType,
  sumOf,
} from '@torvi/contracts';
import type { StoredUser } from '../accounts/users.ts';
import { couponWithCode } from '../coupons/coupons.ts';
import type { StoredCustomer } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import type { NewOrder } from '../orders/keepOrder.ts';
import { customerOn, plainOrder } from '../orders/orders.ts';
import type { StoredOrderItem, StoredPayment } from '../orders/StoredOrder.ts';
import { orderItem } from '../orders/selling/orderItem.ts';
import { stores } from '../stores/stores.ts';
import type { ShelfItem } from './addProduct.ts';
import { takenAlong } from './catalog.ts';
import type { Chance } from './chance.ts';
import { couponOf } from './coupons.ts';
import type { Deal } from './deals.ts';
import { ownDeliveryQuote } from './orderQuote.ts';

/**
 * The order of the lists matters. The first seller signs the later steps of catalogue orders,
 * planPurchases receives goods under the last one, and siteOrders picks customers by position.
 */
export interface DemoTrade {
  companyId: string;
  customers: readonly StoredCustomer[];
  /** Team members who sell, those with the most sales first. */
  sellers: readonly StoredUser[];
  /** Variants of each popular product, the best-selling product first. */
  wanted: readonly (readonly ShelfItem[])[];
  /** Variants of every product. */
  shelves: readonly (readonly ShelfItem[])[];
  /**
   * Random numbers that only decide on second products in sales. They are separate, because each number taken from the
   * shared sequence would change all demo data after it.
   */
  whim: Chance;
}

const stepMs = 35 * 60_000;

/** Builds an order: chooses its products and calculates discounts, delivery, payment and history. */
export function orderOf(db: Db, shop: DemoTrade, deal: Deal, chance: Chance): NewOrder {
  const { createdAt, source, status, customer, delivery = 'none', dueAt = null } = deal;
  // Catalogue orders have no seller, and therefore get neither the regular customer's discount nor
  // a coupon below.
  const seller = source === 'pos' ? chance.favourite(shop.sellers) : undefined;
  const items = basket(db, shop, chance);
  // The draw comes last, so a number is taken only for counter sales with a known customer.
  const isRegular = seller !== undefined && customer !== undefined && chance.isOneIn(6);
  const isBrought = delivery === 'delivery';
  const subtotalCents = sumOf(items, (item) => item.totalCents);
  const store = stores.get(db, shop.companyId);
  const address = isBrought && customer ? addressOf(customer) : null;
  // The quote is based on the goods before any discount. Without a store, an address or a local
  // delivery option it is null, and the fee in the totals is 0.
  const quote =
    store && address ? ownDeliveryQuote(store, { ...address, goodsCents: subtotalCents }) : null;
  // A regular customer's 5 percent and a coupon are never combined.
  const coupon = seller && !isRegular ? couponOf(deal, subtotalCents) : undefined;
  // Taking `costTotalCents` out here keeps it from being spread into the order with the other
  // totals.
  const { costTotalCents, ...totals } = computeSaleTotals({
    lines: items,
    discount: isRegular ? { type: 'percent', value: 5 } : null,
    couponDiscountCents: coupon?.discountCents ?? 0,
    deliveryFeeCents: quote?.chargedCents ?? 0,
  });
  const events = historyOf(deal, seller, shop.sellers[0]);
  // The last event is the one for the order's current status, so its time serves as the completion
  // or cancellation time.
  const endedAt = events.at(-1)?.createdAt ?? null;
  return {
    ...plainOrder,
    ...totals,
    id: randomUUID(),
    companyId: shop.companyId,
    source,
    status,
    isConditional: dueAt !== null,
    conditionalDueAt: dueAt,
    createdAt,
    completedAt: status === 'completed' ? endedAt : null,
    canceledAt: status === 'canceled' ? endedAt : null,
    cancelReason: deal.cancelReason ?? null,
    ...customerOn(customer),
    sellerId: seller?.id ?? null,
    sellerName: seller?.name ?? null,
    items,
    discountReason: isRegular ? 'Cliente fiel' : null,
    couponCode: coupon?.code ?? null,
    couponId: couponWithCode(db, shop.companyId, coupon?.code ?? null)?.id ?? null,
    payments: deal.method ? [payment(deal.method, totals.totalCents, createdAt)] : [],
    deliveryType: delivery,
    shippingMethod: isBrought ? 'local' : null,
    shippingQuote: quote,
    deliveryAddress: address,
    // The stock of a catalogue order is taken when the store confirms the order.
    hasTakenStock: dueAt !== null || (status !== 'open' && status !== 'canceled'),
    events,
  };
}

function basket(db: Db, shop: DemoTrade, chance: Chance): StoredOrderItem[] {
  const count = chance.isOneIn(3) ? 1 + chance.upTo(2) : 1;
  const picked = Array.from({ length: count }, () =>
    chance.any(chance.favourite(shop.wanted) ?? []),
  );
  // The set drops a variant that was picked twice, so an order can have fewer lines than `count`.
  const items = [...new Set(picked)].flatMap((item) => {
    if (!item) return [];
    const isWeighed = isFractionalUnit(item.product.unit);
    // Fractional units are sold in eighths: a draw of 6 gives 0.75.
    const quantity = isWeighed ? chance.upTo(12) / 8 : chance.isOneIn(8) ? 2 : 1;
    return [orderItem(db, item.product, item.variant, { quantity })];
  });
  // Only the first pick can bring a companion product. If that variant is already in the basket,
  // it isn't added again, which avoids two lines for the same variant.
  const extra = extraWith(picked[0], shop);
  if (!extra || picked.includes(extra)) return items;
  return [...items, orderItem(db, extra.product, extra.variant, { quantity: 1 })];
}

function extraWith(item: ShelfItem | undefined, { shelves, whim }: DemoTrade) {
  const name = takenAlong[item?.product.name ?? ''];
  // `whim` is drawn only when the product has a companion, and about one such sale in three gets
  // it.
  if (!name || !whim.isOneIn(3)) return undefined;
  // A shelf holds the variants of one product, so the name on its first variant identifies the
  // whole shelf.
  return whim.any(shelves.find(([first]) => first?.product.name === name) ?? []);
}

function payment(method: PaymentMethodType, amountCents: number, paidAt: string): StoredPayment {
  const own = defaultPaymentMethods.find(({ type }) => type === method);
  // Cash is rounded up to the next multiple of R$ 20. For 13790 cents the customer hands over
  // 14000 and gets 210 back; an exact multiple gives no change. Card payments are split in three
  // only above R$ 200, so exactly 20000 cents stays a single instalment.
  const receivedCents = method === 'cash' ? Math.ceil(amountCents / 20_00) * 20_00 : null;
  return {
    id: randomUUID(),
    method,
    methodId: own?.id ?? null,
    label: own?.label ?? null,
    amountCents,
    receivedCents,
    changeCents: receivedCents === null ? 0 : receivedCents - amountCents,
    installments: method === 'credit_card' && amountCents > 200_00 ? 3 : 1,
    reference: null,
    paidAt,
    canceledAt: null,
  };
}

function addressOf(customer: StoredCustomer): DeliveryAddress {
  const { zipCode, street, number, complement, district, city, state } = customer;
  // Naming the fields keeps the customer's other data out of the order.
  const place = { zipCode, street, number, complement, district, city, state };
  return { ...place, reference: null, zoneId: null };
}

/** Returns an event for each status that the order has reached, 35 minutes apart but never in the future. */
function historyOf(deal: Deal, seller?: StoredUser, helper?: StoredUser): OrderEvent[] {
  // An order created at 10:00 has events at 10:00, 10:35 and 11:10. If it is very recent, several
  // events can share the current time, and their order in the list still shows the sequence.
  return statusesOf(deal).map((toStatus, index) => ({
    id: randomUUID(),
    type: index === 0 ? 'created' : toStatus === 'canceled' ? 'canceled' : 'status_changed',
    toStatus,
    message: null,
    // Customers place catalogue orders themselves. A team member does all later steps.
    userName: (seller ?? (index > 0 ? helper : undefined))?.name ?? null,
    createdAt: new Date(
      Math.min(Date.parse(deal.createdAt) + index * stepMs, Date.now()),
    ).toISOString(),
  }));
}

/**
 * A completed counter sale has a single event, and a canceled order goes straight from open to
 * canceled. Other orders walk through the statuses that `nextOrderStatus` gives for their type of
 * delivery.
 */
function statusesOf({ source, status, delivery = 'none' }: Deal): OrderStatus[] {
  if (source === 'pos' && status === 'completed') return [status];
  if (status === 'canceled') return ['open', status];
  const passed: OrderStatus[] = [];
  // The walk stops before `status`, which is added once at the end. An order that is still open
  // therefore gets just that one status.
  for (let step: OrderStatus | null = 'open'; step && step !== status; ) {
    passed.push(step);
    step = nextOrderStatus(step, delivery);
  }
  return [...passed, status];
}
