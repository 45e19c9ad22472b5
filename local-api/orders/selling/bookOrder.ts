import { randomUUID } from 'node:crypto';
import { formatDayMonth, formatTime, localDayKey, sumDiscountCents } from '@torvi/contracts';
import { userOfStore } from '../../accounts/members.ts';
import type { StoredUser } from '../../accounts/users.ts';
import { log } from '../../audit/logRequest.ts';
import { couponWithCode } from '../../coupons/coupons.ts';
import { customers, type StoredCustomer } from '../../customers/customers.ts';
import { Collection } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';
import { demandOpenDrawer } from '../../finance/cash/demandOpenDrawer.ts';
import { correctCountsForLateSale } from '../../inventory/countLine.ts';
import { formerCostFinder } from '../../products/arrivals.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { companyOf } from '../../stores/stores.ts';
import { confirmPaidOrders, orderEvent } from '../changeOrder.ts';
import { addOrder, type NewOrder } from '../keepOrder.ts';
import { paymentsPreview } from '../movedFacts.ts';
import { takeFromStock } from '../orderStock.ts';
import { customerOn, orders, plainOrder } from '../orders.ts';
import { sumOfPayments } from '../payments/paymentState.ts';
import { bookOnCustomerAccount, newPayments } from '../payments/payments.ts';
import type { StoredOrder, StoredOrderItem } from '../StoredOrder.ts';
import { tellOfOversold } from '../tellOfOversold.ts';
import { demandInStock, demandSellable } from './demandSellable.ts';
import { type Draft, isSale, type SentOrder } from './draft.ts';
import { type PricedSale, priceSale, withCouponShares } from './priceSale.ts';
import { soldItem } from './soldItem.ts';
import { totalsAsCharged } from './totalsAsCharged.ts';

/** Delay after which the history says when an offline sale arrived. */
const lateAfterMs = 5 * 60_000;

/**
 * Orders created by requests from devices, so that a repeated request creates no second order. The id consists of store
 * id and request id.
 */
const bookedRequests = new Collection<{ id: string; orderId: string; companyId?: string }>(
  'booked_requests',
);

/**
 * Books a sale, a conditional or an order to prepare. A repeated request returns the same order. Rules such as stock
 * and discount limits apply only at the counter: an offline sale has already happened, and refusing it would only leave
 * it out of the books. `maker`: user who made the sale.
 */
export function bookOrder(call: Call, sent: SentOrder, maker = call.user): StoredOrder {
  const requestId = `${call.storeId}/${sent.clientRequestId}`;
  const known = orders.get(call.db, bookedRequests.get(call.db, requestId)?.orderId);
  if (known) return known;

  const { sales } = companyOf(currentStore(call)).settings;
  const isPast = sent.createdOfflineAt !== undefined;
  const items = sent.items.map((item) => soldItem(call, item, { sales, isPast }));
  const customer = customerOf(call, sent.customerId);
  const draft = { sent, items, customer, sales, isPast };
  const price = priceSale(call, draft);
  if (!isPast) {
    demandSellable(call, draft, price);
    demandOpenDrawer(call, sent.payments);
  }

  const order = addOrder(call.db, newOrder(call, maker, draft, price));
  if (sent.clientRequestId) {
    const { id: orderId, companyId } = order;
    bookedRequests.put(call.db, { id: requestId, orderId, companyId });
  }
  // Restores a customer whom another device has deleted meanwhile, because she has pieces of the store at home.
  if (order.isConditional && customer) customers.change(call.db, customer.id, { deletedAt: null });
  if (order.hasTakenStock) {
    if (isPast) correctCountsForLateSale(call, order);
    const taken = takeFromStock(call, order);
    if (isPast) tellOfOversold(call, order, taken);
    else if (!sales.allowNegativeStock) demandInStock(call.db, taken);
  }
  bookOnCustomerAccount(call.db, order, order.payments, maker.id);
  const { id: orderId, number, source } = order;
  call.outbox.publish(call.storeId, 'order.created', { orderId, number, source });
  log(call, bookingAction(order), { of: order, facts: bookingFacts(order), actor: maker });
  // A completed sale needs no confirmation.
  if (isSale(draft)) return order;
  confirmPaidOrders({ db: call.db, outbox: call.outbox, user: maker }, { id: orderId });
  return orders.get(call.db, orderId) ?? order;
}

/** Returns the audit log's name for the booking of an order. */
export function bookingAction({ isConditional, status }: StoredOrder) {
  if (isConditional) return 'order.conditional_opened';
  return status === 'completed' ? 'sale.completed' : 'order.created';
}

/** Returns what the audit log tells about the money of a new order. */
export const bookingFacts = (order: StoredOrder) => ({
  totalCents: order.totalCents,
  discountCents: sumDiscountCents(order) || null,
  payments: paymentsPreview(order.payments) || null,
});

function newOrder(
  call: Call,
  maker: StoredUser,
  draft: Draft,
  { totals: priced, coupon: judged }: PricedSale,
): NewOrder {
  const { sent, items, customer, isPast } = draft;
  const createdAt = momentOf(call, sent);
  const payments = newPayments(call, customer?.id ?? null, sent.payments, createdAt);
  const status = isSale(draft) ? 'completed' : 'open';
  const created = { type: 'created', toStatus: status, createdAt } as const;
  const sold = isPast ? atFormerCosts(call.db, items, createdAt) : items;
  const coupon = couponWithCode(call.db, call.storeId, sent.couponCode, createdAt);
  // The total cost isn't stored, because the costs of the items may be corrected later.
  const { costTotalCents, ...totals } =
    isPast && isSale(draft)
      ? totalsAsCharged(priced, sumOfPayments(sent.payments), sent.couponCode !== null)
      : priced;
  return {
    ...plainOrder,
    ...totals,
    id: randomUUID(),
    companyId: call.storeId,
    source: sent.source,
    status,
    isConditional: sent.conditional !== null,
    conditionalDueAt: sent.conditional?.dueAt ?? null,
    createdAt,
    completedAt: isSale(draft) ? createdAt : null,
    createdOffline: isPast,
    ...customerOn(customer),
    ...sellerOf(call, sent.sellerId ?? maker.id),
    recordedById: maker.id,
    items: withCouponShares(sold, judged, totals.couponDiscountCents),
    discountReason: sent.discountReason,
    couponCode: coupon?.code ?? sent.couponCode,
    couponId: coupon?.id ?? null,
    payments,
    // The pieces of an order to prepare are deducted when the store confirms it.
    hasTakenStock: status !== 'open' || sent.conditional !== null,
    deliveryType: sent.deliveryType,
    deliveryAddress: sent.deliveryAddress,
    deliveryNotes: sent.deliveryNotes,
    scheduledFor: sent.scheduledFor,
    notes: sent.notes,
    events: [orderEvent({ user: maker }, { ...created, message: lateArrival(call, createdAt) })],
  };
}

/**
 * Returns when an offline sale arrived, for the order's history: a late sale changes the sums of days and drawers that
 * are already closed. Null: the order arrived within a few minutes.
 */
function lateArrival(call: Call, madeAt: string): string | null {
  const now = Date.now();
  if (now - Date.parse(madeAt) < lateAfterMs) return null;
  const { timezone } = currentStore(call);
  return `Chegou em ${formatDayMonth(localDayKey(now, timezone))}, ${formatTime(now, timezone)}`;
}

/**
 * Returns the items with their costs at the time of the sale, since costs may have changed before an offline sale
 * arrives.
 */
function atFormerCosts(
  db: Db,
  items: readonly StoredOrderItem[],
  soldAt: string,
): StoredOrderItem[] {
  const findCost = formerCostFinder(db, soldAt);
  return items.map((item) => {
    const cost = findCost(item);
    if (!cost) return item;
    const { unitCostCents, since } = cost;
    return { ...item, unitCostCents, costedAt: since > soldAt ? since : soldAt };
  });
}

/**
 * Returns the time of the order. Offline sales have the device's time, unless that is in the future or before the store
 * existed.
 */
function momentOf(call: Call, { createdOfflineAt }: SentOrder): string {
  const now = new Date().toISOString();
  if (!createdOfflineAt || createdOfflineAt > now) return now;
  return createdOfflineAt < currentStore(call).createdAt ? now : createdOfflineAt;
}

function customerOf(call: Call, id: string | null): StoredCustomer | undefined {
  const customer = call.find(customers, id);
  if (id && !customer) throw refuse.notFound('Este cliente não é desta loja. Escolha outro.');
  return customer;
}

/**
 * Returns the seller as fields of an order. Former members are accepted, so that their offline sales stay theirs.
 */
function sellerOf(call: Call, id: string): Pick<StoredOrder, 'sellerId' | 'sellerName'> {
  const seller = userOfStore(call.db, call.storeId, id);
  if (!seller) throw refuse.notFound('A pessoa escolhida não vende nesta loja.');
  return { sellerId: id, sellerName: seller.name };
}
