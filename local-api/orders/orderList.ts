import type { OrderListItem } from '@torvi/contracts';
import type { ConditionOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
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
 * The sales that a member calls her own, wherever they are listed or added up. Those that no seller is
 * credited with belong to everyone who manages orders.
 */
export function ownSalesConditions(call: Call) {
  const { userId } = call.member;
  const own = [{ sellerId: userId }, { recordedById: userId }];
  return call.can('orders.manage') ? [...own, { sellerId: null }] : own;
}

/**
 * Who may not see all sales sees their own. Orders still in progress are the work of everyone who
 * manages orders.
 */
export function visibleTo(call: Call): ConditionOf<typeof orders> {
  const { companyId } = call.member;
  if (call.can('sales.view_all')) return { companyId };
  const shared = call.can('orders.manage') ? [{ completedAt: null }] : [];
  return { companyId, anyOf: [...ownSalesConditions(call), ...shared] };
}

/** Makes the rows of one list, whose orders share what there is to look up. */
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
