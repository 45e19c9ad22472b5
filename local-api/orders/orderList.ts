import { formatQuantity, type OrderListItem } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { catalogUrl, type StoredStore } from '../stores/stores.ts';
import { orders, type StoredOrder } from './orders.ts';
import { paymentStateOf } from './paymentState.ts';

/**
 * Who may not see all sales sees their own. Orders still in progress are the work of everyone who
 * manages orders, and so are finished ones that no seller is credited with.
 */
export function visibleOrders(call: Call): StoredOrder[] {
  const all = orders.ofStore(call.db, call.storeId);
  if (call.can('sales.view_all')) return all;
  const { userId } = call.member;
  const managesOrders = call.can('orders.manage');
  return all.filter(
    ({ sellerId, completedAt }) =>
      sellerId === userId || (managesOrders && (completedAt === null || sellerId === null)),
  );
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
    publicUrl: `${catalogUrl(store)}/pedidos/${order.id}`,
  };
}

/** "2x Top nadador preto (M), 0,35 kg Granola". */
export function itemsPreview({ items }: StoredOrder): string {
  const texts = items.map(({ name, variantName, quantity, unit }) => {
    const amount = formatQuantity(quantity, unit) + (unit === 'un' ? 'x' : '');
    const goods = variantName ? `${name} (${variantName})` : name;
    return amount === '1x' ? goods : `${amount} ${goods}`;
  });
  return texts.join(', ');
}
