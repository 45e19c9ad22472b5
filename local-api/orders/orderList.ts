import { formatQuantity, type OrderListItem } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import type { StoredStore } from '../stores/stores.ts';
import { orderUrl } from './orderRecord.ts';
import { orders, type StoredOrder } from './orders.ts';
import { paymentStateOf } from './payments/paymentState.ts';

export function visibleOrders(call: Call): StoredOrder[] {
  return orders.ofStore(call.db, call.storeId).filter(isVisibleTo(call));
}

/**
 * Who may not see all sales sees their own. Orders still in progress are the work of everyone who
 * manages orders, and so are finished ones that no seller is credited with.
 */
export function isVisibleTo(call: Call): (order: StoredOrder) => boolean {
  const { userId } = call.member;
  const seesAll = call.can('sales.view_all');
  const managesOrders = call.can('orders.manage');
  return ({ sellerId, recordedById, completedAt }) =>
    seesAll ||
    sellerId === userId ||
    recordedById === userId ||
    (managesOrders && (completedAt === null || sellerId === null));
}

export function isInProgress({ status }: StoredOrder): boolean {
  return status !== 'completed' && status !== 'canceled';
}

export function orderListItem(order: StoredOrder, store: StoredStore): OrderListItem {
  return {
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
    customerPhone: order.customerPhone,
    sellerName: order.sellerName,
    itemsPreview: itemsPreview(order),
    itemsCount: order.itemsCount,
    totalCents: order.totalCents,
    ...paymentStateOf(order),
    payOnline: order.payOnline,
    paidOnline: order.paidOnline,
    pendingCharge: order.pendingCharge,
    paymentExpiresAt: order.paymentExpiresAt,
    deliveryType: order.deliveryType,
    shippingMethod: order.shippingMethod,
    publicUrl: orderUrl(store, order.id),
  };
}

/** "2x Top nadador preto (M), 0,35 kg Granola". */
export function itemsPreview({ items }: Pick<StoredOrder, 'items'>): string {
  const texts = items.map(({ name, variantName, quantity, unit }) => {
    const amount = formatQuantity(quantity, unit) + (unit === 'un' ? 'x' : '');
    const goods = variantName ? `${name} (${variantName})` : name;
    return amount === '1x' ? goods : `${amount} ${goods}`;
  });
  return texts.join(', ');
}
