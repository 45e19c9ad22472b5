import type { OrderListItem } from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Viewer } from '../server/call.ts';
import type { StoredStore } from '../stores/stores.ts';
import { itemsPreview } from './orderFacts.ts';
import { contactOf, orderUrl } from './orderRecord.ts';
import type { orders } from './orders.ts';
import { owedReader } from './payments/owedOnAccount.ts';
import { paymentDeadlineOf, paymentStateOf } from './payments/paymentState.ts';
import { missingReader } from './promisedPieces.ts';
import { isUndone, returnedCentsOf } from './returns/soldPieces.ts';
import type { StoredOrder } from './StoredOrder.ts';

/**
 * Returns the conditions that find a member's own sales, for lists and totals. Sales without a seller also belong to
 * every member who manages orders.
 */
export function ownSalesConditions(viewer: Viewer) {
  const { userId } = viewer.member;
  const own = [{ sellerId: userId }, { recordedById: userId }];
  return viewer.can('orders.manage') ? [...own, { sellerId: null }] : own;
}

/**
 * Returns the condition for the orders that a member may see: all of them, or only her own sales. Members who manage
 * orders also see every order that isn't completed.
 */
export function visibleTo(viewer: Viewer): ConditionOf<typeof orders> {
  const { companyId } = viewer.member;
  if (viewer.can('sales.view_all')) return { companyId };
  const shared = viewer.can('orders.manage') ? [{ completedAt: null }] : [];
  return { companyId, anyOf: [...ownSalesConditions(viewer), ...shared] };
}

/**
 * Returns a function that turns an order into a list row. One function serves a whole list, so that shared data is read
 * only once.
 */
export function orderRows(db: Db, store: StoredStore): (order: StoredOrder) => OrderListItem {
  const missingOf = missingReader(db, store.id);
  const owedOf = owedReader(db);
  return (order) => ({
    id: order.id,
    number: order.number,
    source: order.source,
    status: order.status,
    isConditional: order.isConditional,
    conditionalDueAt: order.conditionalDueAt,
    createdAt: order.createdAt,
    completedAt: order.completedAt,
    cancelReason: order.cancelReason,
    customerName: order.customerName,
    customerPhone: contactOf(db, order).customerPhone,
    sellerName: order.sellerName,
    itemsPreview: itemsPreview(order),
    itemsCount: order.itemsCount,
    notes: order.notes,
    missing: missingOf(order),
    totalCents: order.totalCents,
    returnedCents: returnedCentsOf(order),
    isUndone: isUndone(order),
    ...paymentStateOf(order),
    owedOnAccountCents: owedOf(order),
    payOnline: order.payOnline,
    paidOnline: order.paidOnline,
    pendingCharge: order.pendingCharge,
    paymentExpiresAt: paymentDeadlineOf(order),
    deliveryType: order.deliveryType,
    shippingMethod: order.shippingMethod,
    shippingQuote: order.shippingQuote && { toAgree: order.shippingQuote.toAgree },
    publicUrl: orderUrl(db, store, order.id),
  });
}
