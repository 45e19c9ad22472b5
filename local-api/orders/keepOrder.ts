import { roundQty } from '@torvi/contracts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { bookTakings } from '../finance/takings.ts';
import { products } from '../products/products.ts';
import { syncSoldOrder } from '../reports/soldOrders.ts';
import { orders } from './orders.ts';
import { soldQtyOf } from './returns/soldPieces.ts';
import type { StoredOrder, StoredOrderItem } from './StoredOrder.ts';

/** Order without its number, which `addOrder` assigns. */
export type NewOrder = Omit<StoredOrder, 'number'>;

export function addOrder(db: Db, order: NewOrder): StoredOrder {
  const last = orders.first(db, { companyId: order.companyId }, { order: '-number' });
  return keepOrder(db, { ...order, number: (last?.number ?? 0) + 1 });
}

/**
 * Saves an order and updates all that depends on it: reports, the books, and the sales figures of customers and
 * products. These figures are stored because lists sort by them.
 */
export function keepOrder(db: Db, order: StoredOrder): StoredOrder {
  const before = orders.get(db, order.id);
  orders.put(db, order);
  const sales = [before, order].filter((each) => each?.status === 'completed');
  for (const id of new Set(sales.map((sale) => sale?.customerId))) {
    if (id) updateCustomerFigures(db, id);
  }
  updateSoldQuantities(db, before, order);
  bookTakings(db, order);
  syncSoldOrder(db, order);
  return order;
}

/** Saves corrected costs of an order's items. Only reports use these costs, so nothing else is updated. */
export function recostOrder(
  db: Db,
  order: StoredOrder,
  recosted: (item: StoredOrderItem) => StoredOrderItem,
) {
  const items = order.items.map(recosted);
  if (items.every((item, place) => item === order.items[place])) return;
  syncSoldOrder(db, orders.put(db, { ...order, items }));
}

/**
 * Recalculates the figures of reports and customers from all orders, since a new version of the app may calculate them
 * differently.
 */
export function recalculateSalesFigures(db: Db) {
  for (const order of orders.each(db, { id: { not: '' } })) syncSoldOrder(db, order);
  for (const { id } of customers.all(db)) updateCustomerFigures(db, id);
}

function updateCustomerFigures(db: Db, customerId: string) {
  const purchases = { customerId, status: 'completed' } as const;
  const [figures] = orders.groups(db, purchases, { by: [], sum: ['soldCents', 'salesCount'] });
  const last = orders.first(db, { ...purchases, salesCount: 1 }, { order: '-completedAt' });
  customers.change(db, customerId, {
    ordersCount: figures?.salesCount ?? 0,
    totalSpentCents: figures?.soldCents ?? 0,
    lastPurchaseAt: last?.completedAt ?? null,
  });
}

function updateSoldQuantities(db: Db, before: StoredOrder | undefined, after: StoredOrder) {
  const change = new Map<string, number>();
  for (const [sale, sign] of [
    [before, -1],
    [after, 1],
  ] as const) {
    if (sale?.status !== 'completed') continue;
    for (const item of sale.items) {
      const { productId } = item;
      if (!productId) continue;
      change.set(productId, (change.get(productId) ?? 0) + sign * soldQtyOf(item));
    }
  }
  for (const [id, quantity] of change) {
    const product = quantity !== 0 && products.get(db, id);
    if (product) products.change(db, id, { soldQty: roundQty(product.soldQty + quantity) });
  }
}
